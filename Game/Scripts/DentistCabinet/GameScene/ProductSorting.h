#pragma once

#include "Game/Scripts/DentistCabinet/GameScene/Feedback.h"
#include "Game/Scripts/DentistCabinet/GameScene/Products.h"
#include "Game/Scripts/Doable/SoundNodes.h"
#include "Game/Scripts/Glue/SceneGlue.h"
#include "Game/Scripts/SayInstead.h"

// The level in which the child catches the foods that a panel asks for.

// One food that is asked for.
class TargetProduct : public Component {
  SCENE(TargetProduct, Component, _completedIcon, productSprite, _inBasket)

 public:
  std::string nameTargetProduct;

  void Init(std::shared_ptr<Picture> sprite, std::string name);
  void CompletedProduct(Vec3 from);  // the food flies from there into the basket

 private:
  void OnStarted() override { _completedIcon->SetActive(false); }

  Ref<SceneObject> _completedIcon;
  Ref<SpriteRenderer> productSprite, _inBasket;
};

// Answers a tap in place of any line that is still being said, and in other words than the last
// time.
class SpokenAnswer : public Doable::Custom::PlayLocalizedSoundNode {
  SCENE(SpokenAnswer, PlayLocalizedSoundNode)

 protected:
  int AnyOne() override { return _last = (_last + Random::Range(1, Count())) % Count(); }
  PlayingSound Play(int index) override { return Tavimor::SayInstead(NameOf(index)); }

 private:
  int _last = 0;
};

// The panel of targets: judges every tap on a food, and ends the level when all are found.
class NewScorePanel : public Component {
  SCENE(NewScorePanel, Component, _products, targetProductList, _startPos, _movePanelClip, _endNode,
        _phrase, _vnPhraseClip, _vnBadPhraseClip, _autoCompletion, ShowPanel, GameOver)

 public:
  std::vector<Ref<TargetProduct>> targetProductList;  // still to be found

  void ShowPanel();
  void CheckTargetProduct(std::string name, Product& product);
  void GameOver();

  // The child has found nothing for some seconds, so the next throw should be a target.
  bool IsNeedHelp() const { return _isNeedsHelp; }
  void SetIsNeedHelp(bool needed);  // and those seconds begin anew
  void ActivatedHelper();
  void Helper() { _isNeedsHelp = true; }
  std::string AnyTargetName() const;  // empty when none is left

 private:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override { _helpTimer.Cancel(); }
  void OnFound(Ref<TargetProduct> target, Product& product);
  void OnWrongTap();

  RecordRef<ProductDatabase> _products;
  Ref<Transform> _startPos;  // where it is shown
  std::string _movePanelClip;
  Ref<Doable::DoableNode> _endNode;
  Ref<PhraseProgress> _phrase;                              // while the child waits
  Ref<Doable::DoableNode> _vnPhraseClip, _vnBadPhraseClip;  // right, and wrong
  Ref<Tavimor::AutoCompletionController> _autoCompletion;

  bool _isNeedsHelp = false, _isCompletedTask = false;
  DelayHandle _helpTimer, _badPhrasePause;
  int _numberProduct = 1;  // of the next one that is found
};

// Throws things at a steady pace, until it is stopped or the good ones run short.
class ProductSpawner : public Component {
  SCENE(ProductSpawner, Component, _timeSpawn, _newScore, InitSpawnProduct, StopSpawn, ClearAir)

 public:
  void InitSpawnProduct();
  void StopSpawn() { _isSpawner = false; }
  void ClearAir();  // of all that still flies

 private:
  Routine KeepThrowing();
  void Throw(const std::string& tag, const std::string& nameItem = "");

  float _timeSpawn = 0;  // seconds
  Maybe<NewScorePanel> _newScore;
  Ref<ObjectPooler> _objectPooler;
  RoutineHandle _courutine;
  bool _isSpawner = true;
};

// Holds the first food in the air, under a spotlight, until it is tapped.
class ProductSorterTutorial : public Component {
  SCENE(ProductSorterTutorial, Component, _tutorialProduct, _newScore, _blocker, _mask, _startNode,
        ShowTutorial)

 public:
  void ShowTutorial();
  void ProductFocus();
  void HideTutorial();

 private:
  void OnEnabled() override;
  void OnProductTapped(std::string, Product&) { HideTutorial(); }

  Ref<Product> _tutorialProduct;
  Ref<NewScorePanel> _newScore;
  Ref<SceneObject> _blocker, _mask;
  Ref<Doable::DoableNode> _startNode;  // at every tap on a food, until it switches this off
};

// A shelf that slides in, and then shows all foods of the level.
class PanelProducts : public Component {
  SCENE(PanelProducts, Component, _posStart, _products, CompleteScene)

 public:
  static inline Event<> OnCompleteScene;  // CompleteScene has been called once for each food
  static inline Event<std::shared_ptr<Picture>, int, std::string> OnGetProductSkin;

  void SpawnRandomProducts();  // announces each food, with its place in the list
  void CompleteScene();

 private:
  void OnStarted() override;

  Ref<Transform> _posStart;
  RecordRef<ProductDatabase> _products;
  int numComletedTooth = 0;
};

// A place on that shelf, for the food of its index.
class ProductOnPanel : public Component {
  SCENE(ProductOnPanel, Component, _name, _index)

 public:
  void ChangeProduct(std::shared_ptr<Picture> sprite, int index, std::string name);

 private:
  void OnEnabled() override {
    Hear(PanelProducts::OnGetProductSkin, {this, &ProductOnPanel::ChangeProduct});
  }

  std::string _name;
  int _index = 0;
};

// Slides in after four seconds.
class Basket : public Component {
  SCENE(Basket, Component, _posStart)

  void OnStarted() override {
    MoveTo(transform(), _posStart->position(), 1.5f).Delay(4).Eased(Ease::Linear);
  }

  Ref<Transform> _posStart;
};
