#pragma once

#include "core/Runtime/SceneManagement/SceneOffer.h"

namespace JXT {

// A piece of work that a scene change waits for on the dark screen: texts, a content pack, the
// check for updates. SceneLoaderBase::AddLoadable queues it for the next scene change.
class ILoadable {
 public:
  virtual ~ILoadable() = default;

  virtual std::string identifier() const = 0;
  virtual bool isDone() const = 0;                     // successfully or not
  virtual float progress() const = 0;                  // 0 to 1
  virtual bool KnowsProgress() const { return true; }  // else a guess, and no sign of life
  virtual bool MayBeSilent() const { return false; }   // it is waited for however long that takes
  virtual std::string GetProgressBytesString() const { return ""; }  // "1.5/3.25 Mb"
  virtual Routine GetEnumerator() = 0;  // does the work, or waits until it is done
  virtual void Dispose() = 0;           // gives it up; it then counts as done
};

enum class LoadMode {
  NotLoad,           // has not begun
  LoadAsync,         // in the background
  LoadForNextScene,  // a scene change waits for it
};

// The base of such work. Made by std::make_shared; it lives as long as it is queued or runs.
//
//   class Texts : public LoadableObject { Routine GetInstruction() override { … } … };
//   std::make_shared<Texts>(url)->LoadOnZeroScene();
//
// However its routine ends, the work is done then. A scene change that hears no progress for half a
// minute disposes of it, unless it may be silent.
class LoadableObject : public Object,
                       public ILoadable,
                       public ISceneOffer,
                       public std::enable_shared_from_this<LoadableObject> {
 public:
  explicit LoadableObject(std::string identifier) : _identifier(std::move(identifier)) {}

  void LoadAsync();         // starts now, in the background
  void LoadForNextScene();  // the next scene change does it, or waits for it
  // Queued for the first scene change at the program's start; later it starts now, and the next
  // scene change waits for it.
  void LoadOnZeroScene();
  // Only scene changes to these scenes do it; without names, all of them.
  void SetNecessaryFor(SceneNames scenes);
  void ClearNecessaryAll();

  std::string identifier() const override { return _identifier; }
  bool isDone() const override { return _done; }
  LoadMode loadMode() const { return _mode; }
  float progress() const override = 0;
  std::string GetProgressBytesString() const override;
  Routine GetEnumerator() override;
  void Dispose() override;

  int priority() const override { return 40; }
  bool IsValid() override { return !_done && dependent_scenes; }
  SceneNames ScenesList() const override { return dependent_scenes.value_or(SceneNames()); }
  OfferReply TryShow(const std::string& current_scene, const std::string& target_scene) override;

  static std::string BytesToString(int64_t current, int64_t total);
  bool IsValidURL() const { return IsValidURL(_identifier); }
  static bool IsValidURL(std::string_view address);  // a whole https address

 protected:
  virtual Routine GetInstruction() = 0;  // does the work
  void Restart(std::string identifier);  // as if it had never begun

  int64_t content_length = 0;  // bytes; 0: unknown

 private:
  static Routine Run(std::shared_ptr<LoadableObject> self);
  static Routine WaitUntilDone(std::shared_ptr<LoadableObject> self);

  bool IsRefused(const char* call) const;
  bool IsNecessaryFor(const std::string& scene) const;

  std::string _identifier;
  LoadMode _mode = LoadMode::NotLoad;
  RoutineHandle _run;
  bool _done = false;
  std::optional<SceneNames> dependent_scenes;  // empty: every scene
};

// Any routine as such work.
class LoadableEnumerator : public LoadableObject {
 public:
  LoadableEnumerator(std::string identifier, Routine instruction)
      : LoadableObject(std::move(identifier)), _instruction(std::move(instruction)) {}
  float progress() const override;  // runs from 0 to 1 over and over
  bool KnowsProgress() const override { return false; }

 protected:
  Routine GetInstruction() override { return std::move(_instruction); }

 private:
  Routine _instruction;
};

// A load of the engine's, such as a web request, as such work.
class LoadableAsyncOperation : public ILoadable,
                               public std::enable_shared_from_this<LoadableAsyncOperation> {
 public:
  template <class Operation>  // a Running with a progress
  explicit LoadableAsyncOperation(std::shared_ptr<Operation> operation)
      : _operation(operation), _progress([operation] { return operation->progress(); }) {}

  void LoadForNextScene();
  void OnComplete(Action<> callback);  // at once if it is done

  std::string identifier() const override { return _identifier; }
  bool isDone() const override { return _disposed || !_operation || !_operation->running(); }
  float progress() const override { return _operation ? _progress() : 1; }
  Routine GetEnumerator() override;
  void Dispose() override { _disposed = true; }

 private:
  static std::string NextIdentifier();

  std::string _identifier = NextIdentifier();
  std::shared_ptr<const Running> _operation;
  std::function<float()> _progress;
  bool _disposed = false;
};

}  // namespace JXT
