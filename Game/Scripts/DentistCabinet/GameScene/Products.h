#pragma once

#include <deque>

#include "Game/Scripts/Doable/DoableNode.h"
#include "Game/Scripts/FingerTip/TapGuide.h"
#include "engine/drawing/Effects.h"
#include "engine/scene/RecordRef.h"

// What flies through the kitchen and the sweet shop.

struct ProductsData {
  RECORD(ProductsData, index, name, mainImage)

  int index = 0;
  std::string name;  // products are told apart by it
  std::shared_ptr<Picture> mainImage;
};

// A list of foods; they are the records of Dentist/Food.
class ProductDatabase : public SharedRecord {
 public:
  RECORD(ProductDatabase, productsDatas)

  std::vector<ProductsData> productsDatas;

  const std::vector<ProductsData>& GetItems() const { return productsDatas; }
};

struct IPooledObject {
  virtual ~IPooledObject() = default;
  virtual void OnObjectSpawn(const std::string& nameItem) = 0;  // the name may be empty
};

struct ObjectPool {
  RECORD(ObjectPool, tag, prefab, size)

  std::string tag;
  Ref<SceneObject> prefab;
  int size = 0;
};

// Makes all that will be thrown at its first frame. Nothing comes back to it.
class ObjectPooler : public Component {
  SCENE(ObjectPooler, Component, pools)

 public:
  static inline Ref<ObjectPooler> Instance;  // the last one made

  // None when that pool is empty or unknown.
  Ref<SceneObject> SpawnFromPool(const std::string& tag, const std::string& nameItem,
                                 Vec3 position);
  int CountLeft(const std::string& tag) const;

 private:
  void OnCreated() override { Instance = this; }
  void OnStarted() override;

  std::vector<ObjectPool> pools;
  std::map<std::string, std::deque<Ref<SceneObject>>> poolDictionary;
};

namespace ProductTag {
inline constexpr const char* kGood = "goodProduct";
inline std::string GetRandomTag() { return Random::Range(0, 2) == 0 ? kGood : "badProduct"; }
}  // namespace ProductTag

// Is thrown up, a little to the left or to the right.
class TossedObject : public Component, public IPooledObject {
  SCENE(TossedObject, Component, _upForce, _externalInterval, _excludediInterval)

 protected:
  void Launch();

 private:
  float _upForce = 10;
  float _externalInterval = 4, _excludediInterval = 0.5f;  // its most and least speed sideways
};

// A food that is good for the teeth, or not.
class Product : public TossedObject, public IPointerClick, public IClickWhenCarried {
  SCENE(Product, TossedObject, _isGoodProduct, _products, _cancelIcon, _star, _endStars)

 public:
  static inline Event<std::string, Product&> OnSelectGoodProduct;  // a bad one has the empty name
  static inline Event<Vec3, Vec3> OnMoveBigStar;                   // from it to its target

  std::string nameProduct;

  void OnObjectSpawn(const std::string& nameItem) override;
  void CompletedProduct(const Transform& target);
  void StopProduct();  // in the air

 private:
  void OnCreated() override;
  void OnPointerClick(PointerEvent&) override;
  void Become(const ProductsData& food);

  bool _isGoodProduct = false;
  RecordRef<ProductDatabase> _products;
  Ref<SceneObject> _cancelIcon;
  Ref<Particles> _star, _endStars;
};

// A microbe that flies along with the food, and pops at a tap.
class MicrobeFan : public TossedObject, public IPointerClick, public IClickWhenCarried {
  SCENE(MicrobeFan, TossedObject, _endParticle, m_skeleton, m_skins, m_idleAnimations,
        m_deathAnimation, _microbeKillClipList)

 public:
  void OnObjectSpawn(const std::string&) override;
  void MicrobeDestroy() { Destroy(object()); }

 private:
  void OnPointerClick(PointerEvent&) override;

  Ref<Particles> _endParticle;
  Ref<Figure> m_skeleton;
  std::vector<std::string> m_skins, m_idleAnimations, m_deathAnimation;  // one of each for a look
  Ref<Doable::DoableNode> _microbeKillClipList;
  int _index = 0;
};

// Flies across the shop. A bad one turns into something good when it is pressed.
class Sweets : public Component,
               public IPooledObject,
               public IPointerDown,
               public Tavimor::IToBeTapped {
  SCENE(Sweets, Component, _isGoodProduct, _isLeftSpawn, _badProducts, _goodProducts, _upForce,
        _star, _changingSweetClip, changed)

 public:
  static inline Event<> OnSelectSweets;
  Event<> changed;  // this one

  std::string nameSweets;  // of a bad one

  void OnObjectSpawn(const std::string&) override;
  void ChangeSweet();
  bool isBad() const { return !_isGoodProduct && _isActive; }
  bool IsToBeTapped() const override;

 private:
  void OnStarted() override;
  void OnPointerDown(PointerEvent&) override;
  std::string ShowAnyOf(const ProductDatabase& foods);  // answers its name

  bool _isGoodProduct = false, _isLeftSpawn = false;
  RecordRef<ProductDatabase> _badProducts, _goodProducts;
  float _upForce = 10;
  Ref<Particles> _star;
  std::string _changingSweetClip;
  bool _isActive = true;
};
