/*
 * Draws the character panel or the outfit panel into the frame it is handed, whichever the outfit
 * menu's open state calls for. Nothing is kept in the widgets: a press goes to CharacterMenu or
 * OutfitMenu, their OnChange asks the shared menu to show itself anew, and Draw builds the panel
 * again from their state. What has to outlive a redraw, such as how far the tiles were scrolled,
 * is held in members here.
 */
#include "driving/menu/outfits/OutfitScreen.h"

#include "app/sound/SoundManager.h"
#include "engine/base/Number.h"
#include "engine/base/TX.h"
#include "engine/canvas/Image.h"

void OutfitScreen::OnStart() {
    shown = characters->OnChange.Listen([this] { menu->ShowAnother(); });
    worn = outfits->OnChange.Listen([this] { menu->Refresh(); });
}

void OutfitScreen::Draw(const MenuScreen::Frame& frame) {
    // The camera itself leaves the right of a wide window to the tiles.
    menu->view->free = !frame.tall         ? Rect{0, 0.14f, 1, 1}
                       : outfits->IsOpen() ? Rect{0.3f, 0.54f, 1, 0.93f}
                                           : Rect{0, 0.17f, 1, 0.93f};
    menu->view->width = frame.tall ? 0.44f : 1.1f;
    menu->view->height = frame.tall ? FreeView::UsualHeight
                                    : 0.94f;  // a wide window needs his head
    outfits->IsOpen() ? DrawOutfit(frame) : DrawCharacter(frame);
}

void OutfitScreen::DrawCharacter(const MenuScreen::Frame& frame) {
    const int id = characters->CharacterID;
    const bool owned = CharacterMenu::HasAccess(id);
    // Ids count from 0, people from 1: id 1 of 5 characters reads "2 / 5".
    std::string below = Digits(id + 1) + " / " + Digits(CharacterMenu::LoadCharacters().size());
    if (owned) below += "  ·  " + TX::T("Yours");
    NamePlate(
        frame.middle, frame.tall, {characters->Name(), below, owned ? 0 : characters->charPrice});
    if (characters->HasPrev())
        PageButton(frame.middle, "PrevButton", true, [this] { characters->PrevCharacter(); });
    if (characters->HasNext())
        PageButton(frame.middle, "NextButton", false, [this] { characters->NextCharacter(); });
    menu->BackButton([this] { characters->TombolBack(); });
    // A character who is not the player's gets the buy button alone; dressing and selecting him
    // come after this return.
    if (!owned)
        return menu->MainButton(
            "BuyButton", TX::T("BUY"), [this] { menu->AskToBuy(characters->Wanted()); });
    const float from = frame.tall ? 0 : 0.08f;
    Btn(frame.right, TX::T("OUTFIT"), {{from, 0}, {0.5f, 1}, {0, 0}, {-5, 0}},
        {.name = "OutfitButton"}, [this] { characters->TombolOutfit(); });
    Btn(frame.right, TX::T("SELECT"), {{0.5f, 0}, {1, 1}, {5, 0}, {0, 0}},
        {.name = "SelectButton", .color = Gold, .font = 26},
        [this] { characters->SelectCharacter(); })
        .onEnter = true;
}

void OutfitScreen::DrawOutfit(const MenuScreen::Frame& frame) {
    constexpr float Width = 472, TallHeight = 470;
    Box& panel = Area(frame.room, "OutfitPanel",
        frame.tall ? Span{{0, 0}, {1, 0}, {0, 0}, {0, TallHeight}}
                   : Span{{1, 0}, {1, 1}, {-Width, 0}, {0, 0}},
        Bar);
    DrawTabs(panel);
    DrawTiles(panel);
    menu->BackButton([this] { outfits->TombolBack(); });

    const WardrobeItem* item = outfits->Shown();
    NamePlate(frame.middle, frame.tall,
        {item ? TX::T(item->displayName) : "", TX::T(Wardrobe::SlotName(outfits->currentSlot))});
    // Wanted is empty when nothing is tried on or the item is already unlocked, so each redraw
    // also brings the offer up to date.
    menu->popup->Offer(outfits->Wanted());
    takenOff = menu->popup->OnCancelled.Listen([this] {
        // Choosing the same slot again drops the try-on. Without the check, a cancel that comes
        // after leaving would turn the camera back to the clothes.
        if (outfits->IsOpen()) outfits->SelectSlot(outfits->currentSlot);
    });
    // Null counts as locked, so a slot with nothing to show gets no button. A worn item is
    // unlocked, so the button is there before anything is tried on, and then merely leads back.
    if (Wardrobe::IsUnlocked(item))
        menu->MainButton("SelectButton", TX::T("SELECT"), [this] { outfits->TombolSelect(); });
}

void OutfitScreen::DrawTabs(Box& panel) {
    constexpr float High = 50;
    const float count = WardrobeSlots.size();
    for (WardrobeSlot slot : WardrobeSlots) {
        // The slot's number is its place in the row, so the enum has to count up from 0 without
        // gaps. With 5 slots Pants, number 1, spans 0.2 to 0.4; the insets of 3 leave 6 between
        // neighbours, and the outermost tabs keep 12 from the edge.
        const auto at = float(slot);
        Button& tab = Btn(panel, TX::T(Wardrobe::SlotName(slot)),
            {{at / count, 1}, {(at + 1) / count, 1}, {at == 0 ? 12.0f : 3, -High - 12},
                {at + 1 == count ? -12.0f : -3, -12}},
            {.name = std::string("Tab_") + Wardrobe::SlotName(slot),
                .color = slot == outfits->currentSlot ? Gold : Field,
                .font = 18},
            [this, slot] {
                SoundManager::playClick();
                outfits->SelectSlot(slot);
            });
        // The tab stays in its place when the body has no material for the slot, but cannot be
        // pressed.
        tab.SetEnabled(Wardrobe::HasSlot(outfits->Model(), slot));
    }
}

void OutfitScreen::DrawTiles(Box& panel) {
    constexpr int Columns = 3;
    constexpr float High = 132, Top = 74;
    if (!outfits->Available()) {
        Words(panel, TX::T("Not available for this character"),
            {{0, 0}, {1, 1}, {30, 0}, {-30, -Top}},
            {.name = "Info", .font = 20, .color = Cream, .align = Align::Centre});
        return;
    }
    ScrollView& list = AddList(panel, {.name = "Tiles",
                                          .anchor = {0, 0},
                                          .anchorTo = float2(1, 1),
                                          .pivot = float2(0.5f, 0),
                                          .pos = {0, 12},
                                          .size = {-24, -Top - 12},
                                          .spacing = 8});
    const std::vector<const WardrobeItem*> items = Wardrobe::Items(outfits->currentSlot);
    // Seven items make rows of 3, 3 and 1. The last tile keeps a third of the width, since its
    // column is reckoned from Columns and not from how many are left.
    for (size_t first = 0; first < items.size(); first += Columns) {
        Box& row = AddRow(list, High);
        for (size_t i = first; i < std::min(first + Columns, items.size()); ++i) {
            const float column = float(i - first) / Columns;
            DrawTile(
                Area(row, "Tile", {{column, 0}, {column + 1.0f / Columns, 1}, {0, 0}, {-8, 0}}),
                *items[i]);
        }
    }
    // The exchange yields the slot of the last drawing. Trying on a tile redraws the same slot and
    // keeps the place in the list; another slot starts from 0.
    if (std::exchange(drawn, outfits->currentSlot) != outfits->currentSlot) scrolled = 0;
    Canvas::UpdateAll();
    list.content->SetPos({list.content->Pos().x, scrolled});
    // Listening begins after the place has been restored, so that moves made while the list is
    // laid out cannot overwrite the remembered one through this listener.
    moved = list.OnMoved.Listen([this, &list](float2) { scrolled = list.content->Pos().y; });
}

// A piece of its cloth, with a lock or a mark on it.
void OutfitScreen::DrawTile(Box& place, const WardrobeItem& item) {
    // Items are compared by address, which works because both pointers lead into
    // Wardrobe::Database. With nothing tried on, Shown is the worn item, and its tile is the gold
    // one.
    const bool tried = outfits->Shown() == &item, owned = Wardrobe::IsUnlocked(&item);
    Button& tile = Btn(place, "", {}, {.name = "Item_" + item.id, .color = tried ? Gold : Field},
        [this, &item] { outfits->OnTile(item); });
    Box& box = *tile.Component::Get<Box>();
    // Of what he brought along, his own cloth tells most.
    const Ref<Material> own = item.isDefault ? Wardrobe::OwnMaterial(outfits->Model(), item.slot)
                                             : Ref<Material>();
    Box& swatch = Area(box, "Swatch", {{0, 0}, {1, 1}, {6, 34}, {-6, -6}}, item.swatch);
    // An item with neither a material of his own nor a texture shows its bare swatch colour.
    if (own || !item.texture.empty()) {
        auto& cloth = Area(swatch, "Cloth", {{0, 0}, {1, 1}, float2(3), float2(-3)})
                          .Owner()
                          .Add<RawImage>();
        // OwnMaterial gives the cloth from before he was dressed, so the default tile looks the
        // same while he wears something else.
        cloth.texture = own ? own->GetTexture("_BaseMap") : Texture::Named(item.texture);
        cloth.uv = {0, 0, 1.3f, 0.9f};
        cloth.SetColor(own ? own->GetColour("_BaseColor") : item.tint);
        // The picture lies over the tile's button and would otherwise catch the press.
        cloth.takesTouches = false;
    }
    Words(box, TX::T(item.displayName), {{0, 0}, {1, 0}, {6, 4}, {-6, 32}},
        {.name = "Label", .font = 15, .color = tried ? Ink : Cream, .align = Align::Centre});
    if (outfits->Worn() == &item)
        Words(Area(swatch, "Equipped", {{0, 0}, {1, 0}, {0, 0}, {0, 24}}, Navy.WithAlpha(0.85f)),
            TX::T("Worn"), {}, {.font = 14, .color = Gold, .align = Align::Centre});
    // The price band takes the same strip as the "Worn" one. They never meet, because GetEquipped
    // returns just unlocked items.
    if (owned) return;
    Box& lock = Area(swatch, "Lock", {{0, 0}, {1, 0}, {0, 0}, {0, 24}}, Navy.WithAlpha(0.85f));
    AddIcon(lock, "Coin", {22, -12}, 16);
    Words(lock, NumberText(item.price, "N0"), {{0, 0}, {1, 1}, {34, 0}, {-4, 0}},
        {.font = 14, .color = Cream, .align = Align::Left});
}
