/*
 * Fills the gallery's sample panels and drives them with simulated input, so that lists,
 * scrolling, text inputs, combo boxes, masks and scene views can be looked at in a known state.
 * Most places show a panel by name, find its controls by name and set or operate them; the places
 * for views load a scene instead. Controls can only be found once their panel is shown, so that
 * call comes first.
 */
#include "UiGallery.h"
#include "engine/input/Input.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/ComboBox.h"
#include "engine/ui/List.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Ui.h"
#include "support/driver/Place.h"

namespace Engine {
namespace {

using namespace UI;

std::string InLanguage(const char* chinese, const char* english) {
    return Play::IsEnglish() ? english : chinese;
}

// The remainder repeats the eight names, so any count of items gets icons: item 8 is gold again
// and item 15 is home.
void ShowIcon(int item, const List::Row& row) {
    constexpr const char* Icons[] = {"gold", "diamond", "power", "yurbel", "star", "mail", "bag", "home"};
    row.As<Label>()->SetIcon(Format("ui://Res_Game/icon-{0}", Icons[item % std::size(Icons)]));
}

// Items count from zero and their labels from one, so item 4710 reads 4711.
void ShowTask(int item, const List::Row& row) {
    row.As<Label>()->Format(item + 1);
}

// Sets the renderer before the count, so that the rows the count calls for can be filled. The list
// is returned for the caller to select or scroll in the same statement.
Ref<List> Fill(std::string_view name, void (*renderer)(int, const List::Row&), int count) {
    const auto list = Play::Find(name).As<List>();
    list->SetRenderer(Bind(renderer));
    list->SetItemCount(count);
    return list;
}

const Place lists("gallery-lists", "a plain, a virtual and a looping list",
                  [] {
                      ShowGalleryPanel("Lists");
                      Fill("plain", ShowIcon, 8)->SetSelectedIndex(4);
                      // The list turns virtual before it gets its count, so that ten thousand
                      // items do not each need a row of their own.
                      Play::Find("virtual").As<List>()->MakeVirtual();
                      Fill("virtual", ShowTask, 10'000)->ScrollToItem(4710, true);
                      Play::Find("reel").As<List>()->MakeLooping();
                      const auto reel = Fill("reel", ShowIcon, 3);
                      // The callback takes 4 off the position each time and checks for no end; it
                      // relies on the list having been made looping above.
                      Timers::Every(0, Bind(reel, [reel] { reel->SetScrollPosition(reel->ScrollPosition() - 4); }));
                      Play::Wait(0.25);
                  },
                  {"virtual"});

const Place scrolling("gallery-scrolling", "a component that scrolls as a whole, with a list that scrolls across",
                      [] {
                          ShowGalleryPanel("Scrolling");
                          Fill("shelf", ShowIcon, 16);
                          Fill("rows", ShowTask, 6);
                          // Drags 80 to the left at the height of 420, then turns the wheel at
                          // 700, so that both directions of scrolling are exercised in one
                          // picture.
                          Play::Drag({1300, 420}, {1220, 420});
                          Play::Wheel({960, 700}, -0.5f);
                          Play::Wait(2);
                      },
                      {"page"});

void FillInputs() {
    ShowGalleryPanel("Inputs");
    Play::Find("sort").As<ComboBox>()->SetItems({InLanguage("最新", "Newest"), InLanguage("最贵", "Dearest")});
    const auto brand = Play::Find("brand").As<ComboBox>();
    brand->SetItems({InLanguage("全部", "All"), InLanguage("玫瑰", "Rose"), InLanguage("薰衣草", "Lavender"),
                     InLanguage("向日葵", "Sunflower"), InLanguage("铃兰", "Snowdrop")});
    // Counted from zero, so the closed box shows Lavender.
    brand->SetSelectedIndex(2);
    // Typing goes to the input that has the focus, so the press has to come before it.
    Play::Press("name");
    Play::Type(InLanguage("小花园丁", "Rosalind"));
}

const Place input("gallery-input", "text inputs, one of them in the middle of a word of the input method", [] {
    FillInputs();
    Play::Press("letter");
    // The tag in the text must appear as typed. The English text ends in a space, where the word
    // being composed below is to stand.
    Play::Type(InLanguage("亲爱的园丁：\n玫瑰开了，[size=90]标记不起作用。欢迎来",
                          "Dear gardener,\nthe roses are out, and [size=90]markup is only text. Come and see the "));
    // Leaves the word in composition without committing it; the frame that follows lets the input
    // take it up before the picture.
    Input::PutKeystroke({Keystroke::Kind::Composing, InLanguage("hua yuan", "garden")});
    Play::Frames();
});

const Place combo("gallery-combo", "a combo box, closed and open", [] {
    FillInputs();
    // Only this box opens; the one called sort stays closed beside it for comparison.
    Play::Press("brand");
});

const Place masks("gallery-masks", "masks of graphs and pictures, plain and reversed", [] {
    ShowGalleryPanel("Masks");
    Play::Frames();
});

const Place views("gallery-views", "views on scene objects: sorted, scaled, never turned, and above the world", [] {
    // The packages are added before the scene loads, since the views in it are built from them.
    AddGalleryPackages();
    Scenes::LoadNow("GalleryViews");
    Play::Frames();
});

}  // namespace
}  // namespace Engine
