#include "core/Runtime/GUI/OrderedViewsManager.h"

#include "core/Runtime/Services/AdsInterop.h"
#include "core/Runtime/Services/CatchedException.h"

namespace JXT {

void OrderedViewsManager::AddView(Ref<IOrderedView> view, int order) {
  if (!view) return LogError("Ordered Views: You trying add is NULL");
  ListenToAdverts();
  bool topChanged = DropLostViews();

  auto at = Find(view);
  if (at != views.end()) {
    const int same = order != 0 ? order : views.front().order;
    if (at->order == same) {
      if (topChanged) Refresh();
      return;
    }
    topChanged |= at == views.begin();
    views.erase(at);
  }

  const int wanted = order != 0 ? order : GetNextOrder();
  at = std::find_if(views.begin(), views.end(),
                    [&](const ViewNode& each) { return each.order <= wanted; });
  const bool covered = at != views.begin();
  views.insert(at, {view, wanted, false});
  if (topChanged || !covered) Refresh();
  if (covered) TellCovered(view);
}

// A view that comes below others can't know that it isn't seen.
void OrderedViewsManager::TellCovered(const Ref<IOrderedView>& view) {
  auto at = Find(view);
  if (at == views.end() || at->visible) return;
  const IOrderedView* top = views.front().weakVal.get();
  Log("Ordered Views: You added new View with low order and call hide.\nYour order: ", at->order,
      " < top order: ", views.front().order, " of ",
      top ? ReadableTypeName(typeid(*top).name()) : "none");
  if (!Tell(view, false)) Remove(view);
}

void OrderedViewsManager::RemoveView(const Ref<IOrderedView>& view) {
  if (!view) return LogError("Ordered Views: You trying remove is NULL view");
  bool topChanged = DropLostViews();
  topChanged |= !views.empty() && views.front().weakVal == view;
  Remove(view);
  if (topChanged) Refresh();
}

void OrderedViewsManager::SetVisibility(bool visible) {
  if (std::exchange(global_visible, visible) != visible) Refresh();
}

void OrderedViewsManager::ListenToAdverts() {
  AdsInterop::OnFullscreenAdVisibilityChanged += &OnFullscreenAdVisibilityChanged;
}

std::vector<OrderedViewsManager::ViewNode>::iterator OrderedViewsManager::Find(
    const Ref<IOrderedView>& view) {
  return std::find_if(views.begin(), views.end(),
                      [&](const ViewNode& each) { return each.weakVal == view; });
}

void OrderedViewsManager::Remove(const Ref<IOrderedView>& view) {
  std::erase_if(views, [&](const ViewNode& each) { return each.weakVal == view; });
}

bool OrderedViewsManager::DropLostViews() {
  const bool topLost = !views.empty() && !views.front().weakVal;
  std::erase_if(views, [](const ViewNode& each) {
    if (each.weakVal) return false;
    LogWarning("Ordered Views: The view with order ", each.order,
               " was removed from memory before `this.RemoveView()` was called.\nPlease check if "
               "you forgot to call `this.RemoveView()` in the view's life cycle.");
    return true;
  });
  return topLost;
}

bool OrderedViewsManager::Tell(const Ref<IOrderedView>& view, bool visible) {
  try {
    view->OnVisibilityChanged(visible);
    return true;
  } catch (...) {
    CatchedException::Log("Ordered View");
    return false;
  }
}

// Views come and go while they are told. The walk is then finished, and done once more.
void OrderedViewsManager::Refresh() {
  ++changes;
  if (refreshing) return;
  refreshing = true;
  for (int seen = 0; seen != changes;) {
    seen = changes;
    DropLostViews();
    const int top = views.empty() ? 0 : views.front().order;
    for (const ViewNode& each : std::vector(views)) {
      const bool visible = global_visible && each.order == top;
      auto at = Find(each.weakVal);
      if (at == views.end() || at->visible == visible) continue;
      at->visible = visible;
      if (Tell(each.weakVal, visible)) continue;
      Remove(each.weakVal);
      ++changes;
    }
  }
  refreshing = false;
}

}  // namespace JXT
