#pragma once

#include <limits>

namespace JXT {

using SceneNames = std::set<std::string>;

enum class OfferReply {
  Skipped,      // it does nothing now
  ShownNoAds,   // it has sent the scene change to its own scene
  ShowWithAds,  // it has put an advert over the whole screen
};

// Something that may act at a scene change, on the dark screen, before the next scene is loaded:
// show an advert or a dialog, prepare a content pack. Offers are asked in the order of their
// priority; the first answer other than Skipped ends the round.
//
// SceneLoaderBase::AddOffer takes one in. One of each class that is marked so is made by itself:
//
//   const InitializeSceneOffer<RateMeOffer> kOffer;  // in RateMeOffer.cpp
class ISceneOffer {
 public:
  virtual ~ISceneOffer() = default;

  virtual int priority() const = 0;  // higher is asked first
  virtual OfferReply TryShow(const std::string& current_scene, const std::string& target_scene) = 0;

  // It shows something to the player: it is then asked CanBeShown first, and where the audience is
  // children only if it was chosen when the scene change was asked for.
  virtual bool type() const { return false; }
  virtual bool CanBeShown(const std::string& /*current_scene*/,
                          const std::string& /*target_scene*/) {
    return false;
  }

  virtual bool IsEmpty() { return false; }  // nothing to do in this program: it is not taken in
  virtual bool IsValid() { return true; }   // false once it is finished for good: it is let go
  virtual SceneNames ScenesList() const { return {}; }  // that it has to do with
  virtual std::string OfferScene() const { return ""; }
};

// Marks a class of which the loader makes one by itself.
class SceneOfferMark {
 public:
  using Make = std::shared_ptr<ISceneOffer> (*)();
  SceneOfferMark(std::string name, Make make);
  static std::map<std::string, Make>& All();  // by class name, which fixes their order
};
template <class Offer>
struct InitializeSceneOffer : SceneOfferMark {
  InitializeSceneOffer()
      : SceneOfferMark(ReadableTypeName(typeid(Offer).name()),
                       []() -> std::shared_ptr<ISceneOffer> { return std::make_shared<Offer>(); }) {
  }
};

namespace SceneOfferExtension {
// An offer's scene or dialog is done: the scene change that it has interrupted goes on.
void CompleteOffer();
}  // namespace SceneOfferExtension

namespace SceneManagement {

// The base of offers that interrupt a scene change by a scene of their own, after certain scenes
// and not too often.
class SceneOfferBase : public ISceneOffer {
 public:
  static constexpr float default_interval = 65;  // seconds of game time between two showings

  bool type() const override { return true; }
  bool IsEmpty() override { return ScenesList().empty() || IsInvalidOfferScene(OfferScene()); }
  bool CanBeShown(const std::string& current_scene, const std::string& target_scene) override;
  OfferReply TryShow(const std::string& current_scene, const std::string& target_scene) override;

  void OnComplete();  // its scene is done

 protected:
  virtual bool CanBeShown(const std::string& current_scene);
  virtual float Interval(const std::string& /*current_scene*/) { return default_interval; }
  virtual OfferReply OnShow(const std::string& /*current_scene*/) { return OfferReply::ShownNoAds; }
  virtual OfferReply OnClose() { return OfferReply::Skipped; }
  bool IsDelayShowPassed(const std::string& current_scene);
  static bool IsInvalidOfferScene(const std::string& name);

  bool allowOnSameScene = false;  // also where a scene is loaded again

 private:
  double last_show_time = std::numeric_limits<double>::lowest();  // when its last showing was over
};

// The base of an offer that keeps the screen from going dark in some scenes, or always.
class SleeplessSceneBaseOffer : public ISceneOffer {
 public:
  int priority() const override { return 80; }
  bool IsEmpty() override;
  bool IsValid() override;
  OfferReply TryShow(const std::string& current_scene, const std::string& target_scene) override;

  static void SetNeverSleep(bool never);

 protected:
  virtual bool IsNeverSleepScreen() const { return false; }
  virtual bool IsNotSleep(const std::string& target_scene) const;
};

}  // namespace SceneManagement
}  // namespace JXT
