#include "Game/Scripts/AllergyTest/FindAllergy/PanelAllergyVariants.h"

#include "Game/Scripts/AllergyTest/FindAllergy/AllergyVariants.h"
#include "Game/Scripts/Effects/PlayAt.h"

namespace Tavimor::AlergyTest {

void AllergyVariantIcon::SetParameters(std::shared_ptr<Picture> image, AllergyType type) {
  _image->SetPicture(std::move(image));
  _type = type;
}

void AllergyVariantIcon::ActiveCheckMark() {
  PlayAt(*_star, transform().position());
  _checkMark->SetActive(true);
}

void PanelAllergyVariants::OnEnabled() {
  Hear(AllergyVariant::Checked, {this, &PanelAllergyVariants::OnGetAllergyVariant});
}

void PanelAllergyVariants::GetAllergyList(const std::vector<AllergyType>& types) {
  for (size_t i = 0; i < types.size(); ++i) {
    const auto icon = std::ranges::find(_allergyIcons, types[i], &AllergyIcon::type);
    _variantIcons.at(i)->SetParameters(icon == _allergyIcons.end() ? nullptr : icon->image,
                                       types[i]);
  }
}

void PanelAllergyVariants::OnGetAllergyVariant(AllergyType type) {
  const auto icon =
      std::ranges::find(_variantIcons, type, [](const auto& each) { return each->Type(); });
  if (icon == _variantIcons.end()) return;
  (*icon)->ActiveCheckMark();
  OnCompleteAllergyVariant();
}

}  // namespace Tavimor::AlergyTest
