/*
 * Walks the objects of each screen canvas in drawing order and reports texts that are cut, broken
 * within a word, crossed by other letters or partly covered. Each text is laid out anew and the
 * places of its letters go into a list; a later text or plain image is compared with that list,
 * since it is drawn on top. The list starts empty for each canvas, while the faults add up over
 * all of them.
 */
#include "engine/canvas/TextFaults.h"

#include "engine/base/Text.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Text.h"
#include "engine/objects/World.h"

#include <algorithm>

namespace {

constexpr float Opaque = 0.5f;    // what lets less through hides the letters below it
constexpr float MayTouch = 1.5f;  // so far letters may reach into each other

bool Cross(const Rect& a, const Rect& b) {
    const Rect common = a.Common(b);
    return common.Width() > MayTouch && common.Height() > MayTouch;
}

// At the size in use. Between its words a text may go on in the next line.
float LongestWord(const Text& text, int size) {
    std::string words;
    for (const char letter : text.Get()) {
        // A hyphen stays with the part before it: "well-known fact" becomes the lines "well-",
        // "known" and "fact", and the widest line is the longest word.
        if (letter == '-') words += '-';
        words += letter == ' ' || letter == '-' ? '\n' : letter;
    }
    TextFormat format = text.Format();
    format.size = size;
    return TextWidth(words, format);
}

class Reader {
public:
    std::vector<std::string> faults;

    // What lies on a canvas of its own comes over the others for a moment, and is meant to.
    void Read(const Canvas& canvas) {
        constexpr float Far = 1e6f;
        seen.clear();
        Visit(canvas.Owner(), {-Far, -Far, Far, Far});
    }

private:
    // In the order in which it is drawn.
    void Visit(const Object& object, Rect clip) {
        const CanvasParts parts(object);
        // This leaves out the children as well.
        if (parts.hidden || (parts.group && parts.group->opacity <= 0)) return;
        if (parts.box) {
            const auto corners = parts.box->Corners();
            const Rect place{corners[0].x, corners[0].y, corners[2].x, corners[2].y};
            if (const auto* text = object.Get<Text>())
                Write(*text, clip);
            else if (const auto* image = object.Get<Image>(); image && !image->GetSprite().texture)
                if (image->drawn && image->Color().a >= Opaque)
                    Cover(place.Common(clip), object.name);
            // Only the children are clipped by this box; its own text or image was handled with
            // the outer clip.
            if (parts.clip) clip = clip.Common(place);
        }
        for (const Object* child : object.Children())
            if (child->Active() && !child->Get<Canvas>()) Visit(*child, clip);
    }

    struct Written {
        const Text* text;
        std::vector<Rect> letters;
    };
    std::vector<Written> seen;

    void Write(const Text& text, const Rect& clip) {
        const Box& box = *text.Component::Get<Box>();
        const float2 room = box.Local().Size();
        const TextLayout layout = LayText(text.Get(), text.Format(), room, 1);
        CheckRoom(text, layout, room);

        Written written{&text, {}};
        const auto corners = box.Corners();
        // Glyphs are measured from the upper left corner with y upwards, so the axes are one unit
        // along the upper and the left edge. A box of 200 units that is seen 400 wide gives an x
        // axis of length 2. The lower limit of 1 avoids a division by zero.
        const Placement place{corners[1], (corners[2] - corners[1]) / std::max(room.x, 1.0f),
            (corners[1] - corners[0]) / std::max(room.y, 1.0f)};
        for (const TextLayout::Glyph& glyph : layout.glyphs) {
            const Rect letter = place.Around(glyph.place).Common(clip);
            if (!letter.Empty()) written.letters.push_back(letter);
        }
        // CheckRoom has run by now, so a faint or undrawn text is still tested for room, but it is
        // neither compared with others nor kept.
        if (text.Color().a < Opaque || !text.drawn || written.letters.empty()) return;
        for (const Written& other : seen) {
            const bool cross = std::ranges::any_of(written.letters, [&](const Rect& letter) {
                return std::ranges::any_of(
                    other.letters, [&](const Rect& below) { return Cross(letter, below); });
            });
            if (cross) faults.push_back(text.Get() + " [lies on] " + other.text->Get());
        }
        seen.push_back(std::move(written));
    }

    void CheckRoom(const Text& text, const TextLayout& layout, float2 room) {
        TextFormat whole = text.Format();
        whole.size = layout.fontSize;
        // Laid again at the size in use, without fitting or cutting: if the layout has 2 lines and
        // this one 3, words are lost.
        whole.bestFit = whole.cut = false;
        if (layout.lines < LayText(text.Get(), whole, room, 1).lines)
            faults.push_back(text.Get());
        else if (whole.wrap && LongestWord(text, whole.size) > room.x + 0.5f)
            faults.push_back(text.Get() + " [broken word]");
    }

    // What lies under it as a whole is not meant to be read now.
    void Cover(const Rect& place, const std::string& name) {
        // A letter counts as covered if its centre is. With 3 of 8 covered the text is a fault and
        // stays in the list; with all 8 it is dropped without one.
        std::erase_if(seen, [&](const Written& written) {
            const auto covered = std::ranges::count_if(
                written.letters, [&](const Rect& letter) { return place.Has(letter.Centre()); });
            if (covered == 0) return false;
            const bool all = covered == std::ssize(written.letters);
            if (!all) faults.push_back(written.text->Get() + " [under] " + name);
            return all;
        });
    }
};

}  // namespace

std::vector<std::string> TextFaults() {
    Reader reader;
    for (const Canvas* canvas : FindAll<Canvas>())
        if (canvas->place == Canvas::Place::Screen) reader.Read(*canvas);
    // A plain return would copy the member.
    return std::move(reader.faults);
}
