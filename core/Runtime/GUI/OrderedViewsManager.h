#pragma once

namespace JXT {

// A view that may cover, or be covered by, others.
struct IOrderedView {
  virtual ~IOrderedView() = default;
  virtual void OnVisibilityChanged(bool visible) = 0;
};

// Decides which of several views is seen: those that share the highest order. All others are told
// to hide, and every one of them while an advert covers the screen. It remembers views weakly.
class OrderedViewsManager {
 public:
  // Registers the view, or moves it. Order 0 puts it above all others.
  static void AddView(Ref<IOrderedView> view, int order = 0);
  static void RemoveView(const Ref<IOrderedView>& view);  // the view itself is not told

  static void SetVisibility(bool visible);  // of all
  static bool IsVisibilityAny() { return global_visible && !views.empty(); }
  static int GetNextOrder() { return views.empty() ? 1 : views.front().order + 1; }

 private:
  struct ViewNode {
    Ref<IOrderedView> weakVal;
    int order = 0;
    bool visible = false;  // what the view was told last
  };

  static void OnFullscreenAdVisibilityChanged(bool adVisible) { SetVisibility(!adVisible); }
  static void ListenToAdverts();
  static std::vector<ViewNode>::iterator Find(const Ref<IOrderedView>& view);
  static void Remove(const Ref<IOrderedView>& view);
  static void TellCovered(const Ref<IOrderedView>& view);
  static bool DropLostViews();  // whether the topmost one was among them
  static bool Tell(const Ref<IOrderedView>& view, bool visible);
  static void Refresh();

  static inline bool global_visible = true;
  static inline std::vector<ViewNode> views;  // from the top down; of equals, the newer one first
  static inline int changes = 0;              // counts the reasons to tell them anew
  static inline bool refreshing = false;
};

}  // namespace JXT
