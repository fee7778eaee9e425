#pragma once

// The shapes of the lips to one spoken line; scripts/make-sounds writes them. Times are seconds.
struct LipsingData {
  struct Metadata {
    std::string soundFile;
    double duration = 0;
  };
  struct MouthCue {
    double start = 0, end = 0;
    std::string value;  // the name of a SkinData::Key
  };

  static LipsingData Parse(std::string_view text);  // without cues if the text is no such thing

  Metadata metadata;
  std::vector<MouthCue> mouthCues;
};

// The picture for one shape of the lips.
struct SkinData {
  enum class Key { A, B, C, D, E, F, G, H, X };  // A is closed, D wide open, F round, X at rest
  RECORD(SkinData, key, attach)
  Key key = Key::A;
  std::shared_ptr<Picture> attach;

  std::string KeyStr() const { return EnumName(key); }
};

// Moves the patient's lips with its words.
class PatientLipsingController : public Component {
  SCENE(PatientLipsingController, Component, skelet, mouthSlot, mouthMaskSlot, mouthMask, skinDatas,
        ReturnToDefaultAttachment)

 public:
  // The last shape stays, until the caller takes it away. A text without cues does nothing. Who
  // speaks higher also speaks faster, by the same share.
  void Play(std::string_view text, float pitch = 1);
  void ReturnToDefaultAttachment();

 private:
  Routine Tall(LipsingData data, float pitch);
  void Show(const LipsingData::MouthCue& cue);

  Ref<Figure> skelet;
  std::string mouthSlot, mouthMaskSlot;
  std::shared_ptr<Picture> mouthMask;  // lies beneath the lips meanwhile
  std::vector<SkinData> skinDatas;
  RoutineHandle playCor;
};
