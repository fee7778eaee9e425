#include "Game/Scripts/Fennik/SwipePages.h"

namespace {

float ValueOfPage(int page, size_t pages) {
  return pages > 1 ? static_cast<float>(page) / static_cast<float>(pages - 1) : 0;
}

int NearestPage(float value, size_t pages) {
  const float last = pages > 1 ? static_cast<float>(pages - 1) : 0;
  return static_cast<int>(std::lround(std::clamp(value, 0.0f, 1.0f) * last));
}

void ScaleTowards(Transform& page, float scale, float share) {
  page.SetLocalScale(WithZ(Lerp(Vec2(page.localScale()), Vec2(scale), share)));
}

bool FingerIsDown() { return Fingers::Phase() != FingerPhase::Ended; }

}  // namespace

// --- SwipeLayout ---

void SwipeLayout::OnStarted() {
  for (const SceneObject* page : object().children()) {
    _pages.push_back(page->transform());
    SceneObject& dot = Copy(*knob, KnobContainer.get());
    if (const auto button = dot.Get<Knob>()) button->SetLayout(*this);
    _knobImages.push_back(dot.Get<Image>());
  }
  UpdatePages(1);
}

void SwipeLayout::OnKnobClicked(const Button& button) {
  knobClicked = true;
  _page = button.object().siblingIndex();
}

void SwipeLayout::OnFrame() {
  const float step = Time::Delta() * static_cast<float>(transitionSpeed);
  if (IsUserScrolling()) {
    scrollbarValue = scrollbar->value();
    _page = NearestPage(scrollbarValue, _pages.size());
  } else if (IsSettling()) {
    scrollbar->Set(Lerp(scrollbar->value(), ValueOfPage(_page, _pages.size()), step));
  } else {
    knobClicked = false;
    return;
  }
  UpdatePages(2 * step);
}

bool SwipeLayout::IsUserScrolling() const {
  const bool gliding =
      std::abs(scrollbarValue - scrollbar->value()) > scrollStopSpeed * Time::Delta();
  return !knobClicked && (FingerIsDown() || (scrollWhenReleased && gliding));
}

bool SwipeLayout::IsSettling() const {
  constexpr float kNear = 0.01f;
  for (int i = 0; i < std::ssize(_pages); ++i) {
    const float scale = i == _page ? 1 : neighbourReductionPercentage;
    if (std::abs(_pages[i]->localScale().x - scale) > kNear) return true;
  }
  return std::abs(scrollbar->value() - ValueOfPage(_page, _pages.size())) > kNear;
}

void SwipeLayout::UpdatePages(float share) {
  for (int i = 0; i < std::ssize(_pages); ++i) {
    _knobImages[i]->SetPicture(knobs[i == _page ? 0 : 1]);
    ScaleTowards(*_pages[i], i == _page ? 1 : neighbourReductionPercentage, share);
  }
}

// --- SwipeSnapping ---

void SwipeSnapping::OnFrame() {
  constexpr float kShareInAFrame = 0.1f, kNeighbourScale = 0.8f;
  const auto pages = object().children();
  if (FingerIsDown()) _scroll_pos = _scrollbar->value();
  const int page = NearestPage(_scroll_pos, pages.size());
  if (!FingerIsDown()) {
    _scrollbar->Set(Lerp(_scrollbar->value(), ValueOfPage(page, pages.size()), kShareInAFrame));
  }
  for (int i = 0; i < std::ssize(pages); ++i) {
    ScaleTowards(pages[i]->transform(), i == page ? 1 : kNeighbourScale, kShareInAFrame);
  }
}

// --- ShopScrollRect ---

void ShopScrollRect::OnCreated() {
  if (!m_parentScrollRect) LogError(Describe(), ": Parent Scroll Rect is null");
}

template <class Receiver>
void ShopScrollRect::Forward(void (Receiver::*call)(PointerEvent&), PointerEvent& event) {
  for (const auto& receiver : m_parentScrollRect->object().GetAll<Receiver>()) {
    ((*receiver).*call)(event);
  }
}

void ShopScrollRect::OnBeginDrag(PointerEvent& event) {
  const Vec2 way = glm::abs(event.movement);
  m_routeToParent =
      m_parentScrollRect && ((!horizontal() && way.x > way.y) || (!vertical() && way.x < way.y));
  m_routeToParent ? Forward(&IBeginDrag::OnBeginDrag, event) : ScrollView::OnBeginDrag(event);
}

void ShopScrollRect::OnDrag(PointerEvent& event) {
  m_routeToParent ? Forward(&IDrag::OnDrag, event) : ScrollView::OnDrag(event);
}

void ShopScrollRect::OnEndDrag(PointerEvent& event) {
  m_routeToParent ? Forward(&IEndDrag::OnEndDrag, event) : ScrollView::OnEndDrag(event);
  m_routeToParent = false;
}
