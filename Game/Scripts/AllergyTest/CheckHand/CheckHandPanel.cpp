#include "Game/Scripts/AllergyTest/CheckHand/CheckHandPanel.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/PlayAt.h"

namespace Tavimor::AlergyTest {

void PutInPulsation::PlayEffect() {
  Sequence(this)
      .Then(ScaleTo(transform(), _scaleParametr, _duration).Eased(Ease::OutSine))
      .Then(ScaleTo(transform(), _defaultScaleParametr, _duration).Eased(Ease::InOutSine));
}

// --- AllergyHandIcon ---

void AllergyHandIcon::OnEnabled() {
  Hear(_dragIndex->OnDragged, {this, &AllergyHandIcon::OnDraggedIcon});
  Hear(_dragIndex->OnResetedPos, {this, &AllergyHandIcon::ResetIcon});
  Hear(_dragIndex->OnDelivered, {this, &AllergyHandIcon::OnDeliveredIcon});
}

void AllergyHandIcon::OnDraggedIcon() {
  _shadow->Get<SpriteRenderer>()->SetPicture(_renderer->picture());
  FadeIn(*_shadow);
}

void AllergyHandIcon::OnDeliveredIcon() {
  ResetIcon();
  _putInPulsation->PlayEffect();
  PlayAt(*_stars, transform().position());
}

// --- CheckHandPanel ---

void CheckHandPanel::OnEnabled() {
  for (const auto& icon : _icons)
    Hear(icon->drag()->OnDelivered, {this, &CheckHandPanel::CheckFinishPanel});
}

void CheckHandPanel::InitIcons(const std::vector<AllergyType>& types) {
  _typesList.clear();
  for (const AllergyIcon& icon : _allergyIconsList) {
    if (_typesList.size() == _icons.size()) break;
    if (std::ranges::count(types, icon.type) == 0) continue;
    _icons[_typesList.size()]->SetPicture(icon.image);
    _typesList.push_back(icon.type);
  }
  for (size_t i = 0; i < _icons.size(); ++i) _icons[i]->object().SetActive(i < _typesList.size());
}

void CheckHandPanel::Show() {
  MoveTo(transform(), _showPosition->position(), 1).Eased(Ease::OutBack);
  PointAtNextIcon();
}

void CheckHandPanel::CheckFinishPanel() {
  if (++_placed == _typesList.size()) return OnFinishPanel();
  PointAtNextIcon();
}

void CheckHandPanel::PointAtNextIcon() {
  const auto next =
      std::ranges::find_if(_icons, [](const auto& icon) { return icon->drag()->live(); });
  if (next != _icons.end()) (*next)->drag()->StartPromptHelper(Get<ParametersPrompt>());
}

}  // namespace Tavimor::AlergyTest
