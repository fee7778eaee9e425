#include <gmock/gmock.h>

#include "engine/Player.h"
#include "engine/base/Resources.h"
#include "engine/interface/Interface.h"
#include "engine/scene/Scene.h"
#include "engine/scene/World.h"
#include "tests/support/Frames.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::FloatNear;
using testing::IsEmpty;

// A screen of 1280 x 720 under a canvas of 640 x 360 units, and a camera that stands aside.
struct Interface : testing::Test {
  Interface() {
    Screen::SetSize(1280, 720);
    canvas.SetReference({640, 360});
    camera.object().SetTag("MainCamera");
    camera.transform().SetPosition(Vec3(30, 4, -10));
    Frames();
  }

  template <class T>
  T& Make(const std::string& name, Vec2 at, Vec2 size, SceneObject* parent = nullptr) {
    SceneObject& object = SceneObject::MakeRect(name, parent ? parent : &canvas.object());
    auto& rect = static_cast<RectTransform&>(object.transform());
    rect.SetSizeDelta(size);
    rect.SetAnchoredPosition(at);
    if constexpr (std::is_same_v<T, RectTransform>) {
      return rect;
    } else {
      return object.Add<T>();
    }
  }
  Text& Write(const std::string& text, Vec2 size = {600, 300}) {
    Text& made = Make<Text>("Text", Vec2(0), size);
    made.SetText(text);
    return made;
  }

  Camera& camera = SceneObject::Make("Camera").Add<Camera>();
  Canvas& canvas = SceneObject::MakeRect("Canvas").Add<Canvas>();
  Player play;
};

MATCHER_P2(IsNear, x, y, "") { return Distance(Vec2(arg), Vec2(x, y)) < 0.01f; }

TEST_F(Interface, TheCanvasCoversTheScreenInTheWorldOfItsCamera) {
  auto& corner = Make<RectTransform>("Corner", {-20, -10}, {40, 20});
  corner.SetAnchors(Vec2(1), Vec2(1));
  EXPECT_EQ(canvas.scale(), 2);
  // 10 units of the world are 360 of the canvas.
  const float unit = 10 / 360.0f;
  EXPECT_THAT(corner.position(), IsNear(30 + 300 * unit, 4 + 170 * unit));
  EXPECT_THAT(canvas.ToScreen(corner.position()), IsNear(1240, 700));
  EXPECT_THAT(canvas.FromScreen({1240, 700}), IsNear(corner.position().x, corner.position().y));

  camera.transform().SetPosition(Vec3(0, 0, -10));
  camera.SetSize(10);
  Frames();
  EXPECT_THAT(corner.position(), IsNear(300 * 2 * unit, 170 * 2 * unit));

  struct {
    int width, height;
    bool expand;
    Vec2 units;
  } const cases[] = {{640, 720, false, {452.548f, 509.117f}},
                     {640, 720, true, {640, 720}},
                     {2560, 720, true, {1280, 360}}};
  for (const auto& each : cases) {
    Screen::SetSize(each.width, each.height);
    canvas.SetExpand(each.expand);
    Frames();
    const auto& whole = static_cast<RectTransform&>(canvas.transform());
    EXPECT_THAT(whole.size(), IsNear(each.units.x, each.units.y));
    EXPECT_THAT(canvas.ToScreen(whole.WorldCorners()[2]), IsNear(each.width, each.height));
  }
}

TEST_F(Interface, FingersFindTheTopmostElementThatTakesThem) {
  auto& list = Make<RectTransform>("List", {0, 0}, {200, 100});
  auto& button = Make<Button>("Button", {0, 0}, {400, 50}, &list.object());
  Make<Image>("Icon", {0, 0}, {50, 50}, &button.object());
  auto& decoration = Make<Image>("Decoration", {0, 0}, {640, 360});
  const Vec2 middle(640, 360), beside(640 + 2 * 150, 360);
  auto at = [&](Vec2 point) {
    const auto found = InterfaceAt(point);
    return found ? found->name() : "";
  };
  EXPECT_EQ(at(middle), "Icon");
  EXPECT_EQ(at(beside), "Button");

  list.object().Add<RectMask>();
  EXPECT_EQ(at(beside), "");
  auto& group = list.object().Add<CanvasGroup>();
  group.SetOpacity(0);
  EXPECT_EQ(at(middle), "Icon");
  group.SetBlocksFingers(false);
  EXPECT_EQ(at(middle), "");
  decoration.SetBlocksFingers(true);
  EXPECT_EQ(at(beside), "Decoration");

  auto& above = SceneObject::MakeRect("Above").Add<Canvas>();
  Make<Image>("Veil", {0, 0}, {4000, 4000}, &above.object()).SetBlocksFingers(true);
  EXPECT_EQ(at(beside), "Veil");
  canvas.SetOrder(5);
  EXPECT_EQ(at(beside), "Decoration");
}

TEST_F(Interface, AButtonClicksWhileItAndItsGroupsAreInteractable) {
  auto& panel = Make<CanvasGroup>("Panel", {0, 0}, {400, 300});
  auto& button = Make<Button>("Button", {0, 0}, {100, 50}, &panel.object());
  int clicks = 0;
  const Action<> count{&button, [&] { ++clicks; }};
  button.OnClick += count;
  button.OnClick += {&button, [&] { clicks += 10; }};
  button.OnClick += count;
  play.Tap("Button");
  EXPECT_EQ(clicks, 12);

  button.SetInteractable(false);
  play.Tap("Button");
  button.SetInteractable(true);
  panel.SetInteractable(false);
  play.Tap("Button");
  EXPECT_EQ(clicks, 12);

  panel.SetInteractable(true);
  button.OnClick -= count;
  play.Tap("Button");
  EXPECT_EQ(clicks, 22);
}

TEST_F(Interface, TogglesOfAGroupTakeTurns) {
  auto& group = Make<ToggleGroup>("Group", {0, 0}, {400, 300});
  std::vector<std::string> told;
  auto make = [&](const std::string& name, float x) -> Toggle& {
    SceneObject& object = SceneObject::MakeRect(name, &group.object());
    static_cast<RectTransform&>(object.transform()).SetAnchoredPosition({x, 0});
    object.SetActive(false);
    Toggle& toggle = object.Add<Toggle>();
    toggle.SetGroup(group);
    toggle.OnChanged += {&toggle, [&, name](bool on) { told.push_back(name + (on ? "+" : "-")); }};
    object.SetActive(true);
    return toggle;
  };
  Toggle &a = make("A", -100), &b = make("B", 100);
  auto taken = [&] { return std::exchange(told, {}); };

  a.Set(true);
  a.Set(true);
  EXPECT_THAT(taken(), ElementsAre("A+"));
  play.Tap("B");
  EXPECT_THAT(taken(), ElementsAre("A-", "B+"));
  play.Tap("B");
  EXPECT_TRUE(b.on());
  a.SetSilently(true);
  EXPECT_TRUE(a.on());
  EXPECT_THAT(taken(), ElementsAre("B-"));
}

TEST_F(Interface, ASliderFollowsTheFinger) {
  auto& slider = Make<Slider>("Slider", {0, 0}, {200, 20});
  slider.SetRange(0, 10);
  std::vector<float> told;
  slider.OnChanged += {&slider, [&](float value) { told.push_back(value); }};
  play.Tap(Target("Slider") + Vec2(50, 0) * (10 / 360.0f));
  play.Drag("Slider", Target("Slider") + Vec2(20, 0));
  EXPECT_THAT(told.front(), FloatNear(7.5f, 0.01f));
  EXPECT_EQ(slider.value(), 10);
}

TEST_F(Interface, AScrollViewGlidesAndSpringsBack) {
  auto& view = Make<ScrollView>("List", {0, 0}, {200, 100});
  auto& content = Make<RectTransform>("Content", {0, 0}, {200, 500}, &view.object());
  view.SetContent(content);
  auto& button = Make<Button>("Button", {0, 0}, {200, 500}, &content.object());
  int clicks = 0;
  button.OnClick += {&button, [&] { ++clicks; }};
  int swipes = 0;
  Fingers::Swiped() += {&button, [&](SwipeDirection) { ++swipes; }};

  for (float share : {0.0f, 1.0f, 0.5f}) {
    view.SetPosition({0, share});
    EXPECT_THAT(view.position().y, FloatNear(share, 0.001f));
    EXPECT_THAT(content.anchoredPosition().x, FloatNear(0, 0.01f));
  }
  EXPECT_THAT(content.anchoredPosition().y, FloatNear(0, 0.01f));

  const Vec2 middle(canvas.transform().position());
  play.Press(middle);
  play.MoveTo(middle + Vec2(0, 1), 0.2f);
  EXPECT_GT(content.anchoredPosition().y, 25);
  play.Lift();
  const float let = content.anchoredPosition().y;
  play.Wait(1);
  EXPECT_GT(content.anchoredPosition().y, let + 20);

  view.SetPosition({0, 0});
  const float edge = content.anchoredPosition().y;
  play.Press(middle);
  play.MoveTo(middle + Vec2(0, 4), 0.2f);
  EXPECT_GT(content.anchoredPosition().y, edge + 20);
  EXPECT_LT(content.anchoredPosition().y, edge + 100);
  EXPECT_EQ(view.position().y, 0);
  EXPECT_LT(view.unclampedPosition().y, -0.05f);
  play.Lift();
  play.Wait(2);
  EXPECT_THAT(content.anchoredPosition().y, FloatNear(edge, 0.02f));
  EXPECT_EQ(clicks, 0);
  EXPECT_EQ(swipes, 0) << "what happens on the interface is no gesture";

  view.SetVertical(false);
  play.Drag(middle, middle - Vec2(0, 1), 0.2f);
  EXPECT_THAT(content.anchoredPosition().y, FloatNear(edge, 0.02f));
}

TEST_F(Interface, AGroupArrangesWhatHasChanged) {
  auto& row = Make<LayoutGroup>("Row", {0, 0}, {300, 100});
  std::vector<RectTransform*> cells;
  for (float width : {50.0f, 100.0f, 50.0f}) {
    cells.push_back(&Make<RectTransform>("Cell", {0, 0}, {width, 20}, &row.object()));
  }
  auto places = [&] {
    std::vector<float> all;
    for (auto* cell : cells) all.push_back(cell->localPosition().x);
    return all;
  };
  Frames();
  EXPECT_THAT(places(), ElementsAre(-75, 0, 75));
  cells[0]->SetLocalPosition(Vec3(-200, 0, 0));
  Frames();
  EXPECT_THAT(places(), ElementsAre(-200, 0, 75));
  cells[2]->SetSizeDelta({150, 20});
  Frames();
  EXPECT_THAT(places(), ElementsAre(-125, -50, 75));
  cells[1]->object().SetActive(false);
  Frames();
  EXPECT_THAT(places(), ElementsAre(-75, -50, 25));
}

TEST(InterfaceScene, ADialogIsWrittenAsSceneData) {
  Scene::AddFolder(HOSPITAL_DATA_ROOT "/tests/scenes");
  ASSERT_TRUE(World::Get().OpenScene("Dialog"));
  EXPECT_THAT(SceneReport::All(), IsEmpty());
  Frames();
  const auto dialog = FindObject("Dialog")->Get<RectTransform>();
  EXPECT_THAT(dialog->size(), IsNear(240, 250));  // margins, both children and the space between
  const auto words = FindInScenes<Text>();
  EXPECT_TRUE(words->enabled());
  Player().Tap("Done");
  EXPECT_FALSE(words->enabled());
}

// --- Text ---

TEST_F(Interface, TextIsWrappedBetweenWords) {
  Text& text = Write("one two three four");
  const Vec2 whole = text.NeededSize();
  EXPECT_THAT(whole.y, FloatNear(48, 0.1f));
  text.SetSize(20);
  EXPECT_THAT(text.NeededSize().x, FloatNear(whole.x / 2, 0.5f));

  auto lines = [&](const std::string& written, float width) {
    text.SetText(written);
    text.rect().SetSizeDelta({width, 100});
    std::vector<std::string> all;
    for (const auto& character : text.Characters()) {
      all.resize(static_cast<size_t>(character.line) + 1);
      all.back() += text.PlainText()[character.at];
      EXPECT_LE(character.box.max.x - character.box.min.x, width);
      EXPECT_GE(character.box.min.x, -width / 2 - 0.5f);
      EXPECT_LE(character.box.max.x, width / 2 + 0.5f);
    }
    return all;
  };
  EXPECT_THAT(lines("one two three four", whole.x / 4 + 5),
              ElementsAre("one two", "three", "four"));
  EXPECT_THAT(lines("one\ntwo  three", 1000), ElementsAre("one", "two  three"));
  EXPECT_THAT(lines("incomprehensibilities", 100).size(), testing::Ge(2u));
}

TEST_F(Interface, BestFitTakesTheLargestSizeThatFits) {
  Text& text = Write("one two three four", {200, 50});
  text.SetBestFit(10, 60);
  const float size = text.shownSize();
  EXPECT_LE(text.NeededSize().y, 50);
  text.SetBestFit(0, 0);
  text.SetSize(size + 1);
  EXPECT_GT(text.NeededSize().y, 50);
}

TEST_F(Interface, TextStandsWhereItIsAligned) {
  Text& text = Write("box");
  for (Align align : {Align::UpperLeft, Align::MiddleCenter, Align::LowerRight}) {
    text.SetAlign(align);
    const auto all = text.Characters();
    const Box box{all.front().box.min, all.back().box.max};
    const Vec2 room = text.rect().size() - box.size();
    const int column = static_cast<int>(align) % 3, row = static_cast<int>(align) / 3;
    EXPECT_NEAR(box.min.x, -300 + room.x * column / 2, 0.5f);
    EXPECT_NEAR(box.max.y, 150 - room.y * row / 2, 0.1f);
  }
}

TEST_F(Interface, LinksHaveABoxOnEachLine) {
  Text& text =
      Write("Read <link=\"terms\">our <b>long</b> terms</link> & <link=help>help</link> <3 <o>");
  EXPECT_EQ(text.PlainText(), "Read our long terms & help <3 <o>");
  auto links = text.Links();
  ASSERT_EQ(links.size(), 2);
  EXPECT_EQ(links[0].name, "terms");
  EXPECT_EQ(links[1].name, "help");
  ASSERT_EQ(links[0].boxes.size(), 1);
  const auto characters = text.Characters();
  EXPECT_EQ(links[0].boxes[0].min, characters[5].box.min);
  EXPECT_EQ(links[0].boxes[0].max.x, characters[18].box.max.x);

  text.rect().SetSizeDelta({200, 300});
  links = text.Links();
  ASSERT_GE(links[0].boxes.size(), 2);
  EXPECT_LT(links[0].boxes[1].max.y, links[0].boxes[0].center().y);
}

TEST_F(Interface, EachScriptRunsItsOwnWay) {
  struct {
    const char* text;
    const char* order;  // of its words from the left
  } const cases[] = {{"ab cd", "ac"},         {"Привет 你好", "П你"}, {"مرحبا قطة", "قم"},
                     {"مرحبا 12 قطة", "ق1م"}, {"مرحبا ab cd", "acم"}, {"ab مرحبا قطة cd", "aقمc"}};
  for (const auto& each : cases) {
    Text& text = Write(each.text);
    const std::string plain = text.PlainText();
    std::map<float, std::string> found;
    for (const auto& character : text.Characters()) {
      if (character.at > 0 && plain[character.at - 1] != ' ') continue;
      const size_t length = (plain[character.at] & 0x80) == 0 ? 1
                            : plain[character.at] & 0x20      ? 3
                                                              : 2;
      found[character.box.min.x] = plain.substr(character.at, length);
    }
    std::string order;
    for (const auto& [x, word] : found) order += word;
    EXPECT_EQ(order, each.order) << each.text;
  }
}

TEST_F(Interface, AFieldTakesWhatIsTyped) {
  auto& field = Make<InputField>("Field", {0, 0}, {200, 40});
  std::vector<std::string> finished;
  field.OnFinished += {&field, [&](std::string text) { finished.push_back(text); }};
  Keys::Typed()("lost");
  play.Tap("Field");
  Keys::Typed()("Zoë");
  EXPECT_EQ(field.text(), "Zoë");
  play.Press(Key::Backspace);
  EXPECT_EQ(field.text(), "Zo");
  play.Press(Key::Enter);
  EXPECT_THAT(finished, ElementsAre("Zo"));
  Keys::Typed()("lost");
  EXPECT_EQ(field.text(), "Zo");
}

}  // namespace
}  // namespace engine
