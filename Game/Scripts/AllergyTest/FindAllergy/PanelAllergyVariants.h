#pragma once

#include "Game/Scripts/AllergyTest/Allergens.h"
#include "Game/Scripts/Doable/DoableNode.h"
#include "engine/drawing/Effects.h"
#include "engine/interface/Canvas.h"

namespace Tavimor::AlergyTest {

// One allergen on the panel. It is ticked when it has been found.
class AllergyVariantIcon : public Component {
  SCENE(AllergyVariantIcon, Component, _image, _checkMark, _star)

 public:
  void SetParameters(std::shared_ptr<Picture> image, AllergyType type);
  void ActiveCheckMark();
  AllergyType Type() const { return _type; }

 private:
  Ref<Image> _image;
  Ref<SceneObject> _checkMark;
  Ref<Particles> _star;
  AllergyType _type = AllergyType::Orange;
};

// Shows the allergens that are to be found.
class PanelAllergyVariants : public Component {
  SCENE(PanelAllergyVariants, Component, _variantIcons, _allergyIcons, _showBarNode, _hideBarNode)

 public:
  Event<> OnCompleteAllergyVariant;  // one more is ticked

  void GetAllergyList(const std::vector<AllergyType>& types);
  void Show() { _showBarNode->Do(); }
  void Hide() { _hideBarNode->Do(); }

 protected:
  void OnEnabled() override;

 private:
  void OnGetAllergyVariant(AllergyType type);

  std::vector<Ref<AllergyVariantIcon>> _variantIcons;
  std::vector<AllergyIcon> _allergyIcons;
  Ref<Doable::DoableNode> _showBarNode, _hideBarNode;
};

}  // namespace Tavimor::AlergyTest
