#include "Game/Scripts/DentistCabinet/GameScene/Products.h"

#include "Game/Scripts/Dravellis/DentistCabinet/DentistTaskController.h"
#include "Game/Scripts/Effects/SwitchOff.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "core/Runtime/Services/PauseManager.h"
#include "engine/physics/Physics.h"

void ObjectPooler::OnStarted() {
  for (const ObjectPool& pool : pools) {
    auto& queue = poolDictionary[pool.tag];
    for (int i = 0; i < pool.size; ++i) queue.push_back(CopyInactive(*pool.prefab));
  }
}

int ObjectPooler::CountLeft(const std::string& tag) const {
  const auto pool = poolDictionary.find(tag);
  return pool == poolDictionary.end() ? 0 : static_cast<int>(pool->second.size());
}

Ref<SceneObject> ObjectPooler::SpawnFromPool(const std::string& tag, const std::string& nameItem,
                                             Vec3 position) {
  if (CountLeft(tag) == 0) return nullptr;
  auto& queue = poolDictionary[tag];
  const Ref<SceneObject> thing = queue.front();
  queue.pop_front();
  thing->transform().SetPosition(position);
  thing->SetActive(true);
  if (const auto pooled = thing->Get<IPooledObject>()) pooled->OnObjectSpawn(nameItem);
  return thing;
}

void TossedObject::Launch() {
  Body& body = *Get<Body>();
  const float sideways = AdvancedRandom::Range(_externalInterval, _excludediInterval);
  body.SetVelocity({sideways, Random::Range(_upForce / 2, _upForce)});
  body.Push({0, _upForce / 2});
}

// --- Product ---

void Product::OnCreated() { Become(Extensions::RandomOne(_products->GetItems())); }

void Product::Become(const ProductsData& food) {
  Get<SpriteRenderer>()->SetPicture(food.mainImage);
  nameProduct = food.name;
}

void Product::OnObjectSpawn(const std::string& nameItem) {
  const auto& foods = _products->GetItems();
  const auto named = std::ranges::find(foods, nameItem, &ProductsData::name);
  if (!nameItem.empty() && named != foods.end()) Become(*named);
  Launch();
}

void Product::OnPointerClick(PointerEvent&) {
  if (JXT::PauseManager::IsPaused()) return;
  if (_isGoodProduct) {
    _star->Play();
    return OnSelectGoodProduct(nameProduct, *this);
  }
  OnSelectGoodProduct(std::string(), *this);
  _cancelIcon->SetActive(true);
  After(Seconds(2), {this, [this] { _cancelIcon->SetActive(false); }});
}

void Product::CompletedProduct(const Transform& target) {
  OnMoveBigStar(transform().position(), target.position());
  _endStars->Play();
  Get<Collider>()->SetEnabled(false);  // a quick second tap would be a mistake now
  After(Seconds(0.1f), Tavimor::SwitchOff(*this));
}

void Product::StopProduct() {
  Body& body = *Get<Body>();
  body.SetKinematic(true);
  body.SetVelocity(Vec2(0));
  body.SetSpin(0);
}

// --- MicrobeFan ---

void MicrobeFan::OnObjectSpawn(const std::string&) {
  _index = Random::Range(0, static_cast<int>(m_skins.size()));
  m_skeleton->Set(0, m_idleAnimations.at(_index), true);
  m_skeleton->SetSkin(m_skins.at(_index));
  Launch();
}

void MicrobeFan::OnPointerClick(PointerEvent&) {
  if (JXT::PauseManager::IsPaused()) return;
  _endParticle->Play();
  _microbeKillClipList->Do();
  m_skeleton->Set(0, m_deathAnimation.at(_index), false)->OnComplete +=
      {this, &MicrobeFan::MicrobeDestroy};
}

// --- Sweets ---

void Sweets::OnStarted() {
  if (_isGoodProduct) {
    ShowAnyOf(*_goodProducts);
  } else {
    nameSweets = ShowAnyOf(*_badProducts);
  }
}

std::string Sweets::ShowAnyOf(const ProductDatabase& foods) {
  const ProductsData food = Extensions::RandomOne(foods.GetItems());
  Get<SpriteRenderer>()->SetPicture(food.mainImage);
  return food.name;
}

void Sweets::OnObjectSpawn(const std::string&) {
  Body& body = *Get<Body>();
  body.SetVelocity({_isLeftSpawn ? 3 : -3, 4});
  body.Push({0, _upForce / 2});
}

// While it rises it has most of its way before it.
bool Sweets::IsToBeTapped() const { return isBad() && Get<Body>()->velocity().y > 0; }

void Sweets::OnPointerDown(PointerEvent&) {
  if (isBad() && !JXT::PauseManager::IsPaused()) ChangeSweet();
}

void Sweets::ChangeSweet() {
  _star->Play();
  Dravellis::PlayEffect(_changingSweetClip);
  ShowAnyOf(*_goodProducts);
  _isActive = false;
  changed();
  OnSelectSweets();
}
