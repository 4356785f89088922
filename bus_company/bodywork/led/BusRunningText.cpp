/*
 * Turns words into a texture of lamps, or has a film of eyes or flashes drawn, and then moves only
 * the visible area over that texture. OnCreate takes the panel's material and draws what is
 * needed; without a material the display does nothing more. In each frame OnFrame asks Now what is
 * due, changes the picture if that differs from what is shown, and lets RunWords or Play move the
 * area. Rest darkens the lamps and stops this motion where it is.
 */
#include "bus_company/bodywork/led/BusRunningText.h"

#include "bus_company/bodywork/led/DotFont.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

#include <array>

namespace {

constexpr float Power = 2.2f;  // how brightly the lamps shine
// A film has 16 frames, so flashes repeat after 16 / 12 = 1.33 seconds and eyes after 2 seconds at
// tempo 1.
constexpr float FlashesPerSecond = 12, LooksPerSecond = 8;

}  // namespace

// The longest side runs along the words, and the next one is their height.
int BusRunningText::ColumnsOf(const MeshRenderer& renderer) const {
    constexpr int WithoutShape = 160, Fewest = 32, Most = 400;
    if (!renderer.GetMesh()) return WithoutShape;
    const Bounds& box = renderer.GetMesh()->Box();
    const float3 size = glm::abs((box.high - box.low) * renderer.Owner().Scale());
    std::array<float, 3> sides{size.x, size.y, size.z};
    std::ranges::sort(sides);
    // The shortest side is the panel's thickness and does not count. A panel of 2 by 0.25 by 0.02
    // has aspect 8, which gives 256 columns for 32 rows.
    const float aspect = sides[2] / std::max(sides[1], 0.01f);
    return std::clamp(int(std::nearbyint(aspect * float(settings.rows))), Fewest, Most);
}

void BusRunningText::OnCreate() {
    panel = Get<MeshRenderer>();
    // Leaving here keeps `material` and `letters` empty, which OnFrame, Rest and Write check for.
    if (!panel || settings.slot >= std::ssize(panel->Materials())) return;
    material = panel->OwnMaterial(settings.slot);
    if (!material) return;
    material->Set("_BaseColor", Colour{0, 0, 0, 1});
    material->Set("_Smoothness", 0.0f);
    columns = settings.columns > 0 ? settings.columns : ColumnsOf(*panel);
    frames = {columns, settings.rows};
    // Comes before ChangeTo, because ShowWords needs the texture and divides by `written`. A
    // display that never shows words gets no such texture.
    if (settings.show == Show::Words || settings.show == Show::InTurn) DrawWords();
    ChangeTo(Now());
}

void BusRunningText::OnDestroy() {
    // The words' texture belongs to this display alone; films are found by name and may be in use
    // on other buses.
    if (letters) letters->Destroy();
}

void BusRunningText::Write(std::string text) {
    // The exchange hands back the old words, while the right side is a reference that already sees
    // the new ones. Equal words are not drawn again, so their run does not start over; words that
    // come before OnCreate are only kept.
    if (std::exchange(words, std::move(text)) != words && letters) DrawWords();
}

void BusRunningText::DrawWords() {
    const std::string text = Upper(words, Culture::Fixed);
    const int size = LetterSize(), texels = LampField::Texels(settings.rows);
    const int wide = CharCount(text) * DotLetter::Advance * size;
    // Words that run come in from the right after a dark display.
    const bool runs = settings.style == Style::Running || wide > columns;
    // Words that run need one dark display in front of them. What goes beyond the widest picture
    // is cut off.
    written = std::min(columns + (runs ? wide : 0), LampField::MostWidth / texels);
    LampField field(written, settings.rows, texels);
    for (int row = 0; row < settings.rows; ++row) {
        // Unlit lamps keep a faint glow, so that the display's dots can be seen everywhere.
        for (int column = 0; column < written; ++column)
            field.Set(column, row, Times(settings.colour, 0.035f));
    }
    const int top = std::max(0, (settings.rows - DotLetter::Rows * size) / 2);
    // Words that stand still are never wider than the display, so this is not negative.
    int left = runs ? columns : (columns - wide) / 2;
    for (const char each : text) {
        const bool goesOn = (each & 0xC0) == 0x80;  // of a letter that has several bytes
        if (goesOn) continue;
        const DotLetter* letter = DotLetter::Of(each);
        for (int row = 0; letter && row < DotLetter::Rows * size; ++row) {
            for (int column = 0; column < DotLetter::Columns * size; ++column) {
                if (letter->Lit(column / size, row / size) && left + column < written)
                    field.Set(left + column, top + row, settings.colour);
            }
        }
        // Also moves on when there is no such letter, which leaves a dark gap of the same width.
        left += DotLetter::Advance * size;
    }
    if (!letters)
        letters = Texture::Make(
            {}, {.name = "Words of lamps", .wrapX = Wrap::Repeat, .mipmaps = true});
    letters->SetPixels(field.Take());
    // With 160 columns the view starts at 96 and the words at 160, so they may already fill the
    // right 60 percent.
    at = runs ? 0.6f * float(columns) : 0;  // the first letters come soon
    if (shown == Show::Words) ShowWords();
}

void BusRunningText::ShowWords() {
    Use(letters);
    material->SetArea({at / float(written), 0}, {float(columns) / float(written), 1});
}

void BusRunningText::Use(Ref<Texture> picture) {
    material->Set("_EmissionMap", picture);
    // A new picture must not light up a display that rests.
    SetPower(resting ? 0 : Power);
}

BusRunningText::Show BusRunningText::Now() const {
    if (settings.show != Show::InTurn) return settings.show;
    // Taken from the common clock, so displays with the same times change together. By default
    // second 20 is 6 seconds into a round of 14 and shows words, second 24 shows eyes.
    const double whole = settings.wordsSeconds + settings.eyesSeconds + settings.flashSeconds,
                 now = std::fmod(Clock::Time(), whole);
    if (now < settings.wordsSeconds) return Show::Words;
    return now < settings.wordsSeconds + settings.eyesSeconds ? Show::Eyes : Show::Flash;
}

// All displays of a kind share their film.
void BusRunningText::ChangeTo(Show now) {
    shown = now;
    if (now == Show::Words) return ShowWords();
    const auto text = [](Colour c) {
        return Digits(int(c.r * 255)) + "," + Digits(int(c.g * 255)) + "," + Digits(int(c.b * 255));
    };
    const bool eyes = now == Show::Eyes;
    // The name is the key to a shared film, so it has to hold everything that the drawing depends
    // on: kind, pattern, both colours and size. Otherwise a display would get another one's
    // picture.
    const std::string name = (eyes ? "Eyes " + Digits(int(settings.eyes))
                                   : "Flashes " + Digits(int(settings.flash))) +
                             " " + text(settings.first) + " " + text(settings.second) + " " +
                             Digits(columns) + "x" + Digits(settings.rows);
    Ref<Texture> film = Texture::Named(name);
    if (!film) {
        const float aspect = float(columns) / float(settings.rows);
        film = Texture::Make(
            frames.Draw(eyes ? Looking(settings.eyes, settings.first, settings.second, aspect)
                             : Flashing(settings.flash, settings.first, settings.second)),
            {.name = name, .mipmaps = true});
    }
    waits = 0;
    played = eyes ? Random::Float(0, 2) : 0;  // or all buses would look the same way
    Use(film);
    // Sets the area at once; until then the material still has that of the picture before.
    Play(now, 0);
}

void BusRunningText::Play(Show kind, float dt) {
    if (waits > 0) {
        waits -= dt;
        return;
    }
    const bool eyes = kind == Show::Eyes;
    const float perSecond = eyes ? LooksPerSecond * tempo : FlashesPerSecond;
    const int before = int(played * perSecond) % LampFilm::Frames;
    played += dt;
    int frame = int(played * perSecond) % LampFilm::Frames;
    // A frame number that falls means that the film began again. Tempos from 0.8 to 1.25 make a
    // film last 2.5 to 1.6 seconds.
    if (eyes && frame < before) {  // they rest for a moment, and go on in another mood
        waits = Random::Float(0, 2);
        tempo = Random::Float(0.8f, 1.25f);
        played = 0;
        frame = 0;
    }
    const float4 area = frames.AreaOf(frame);
    material->SetArea({area.x, area.y}, {area.z, area.w});
}

void BusRunningText::RunWords(float dt) {
    constexpr float ColumnsPerSecond = 28;
    constexpr double BlinkSeconds = 0.6;
    if (settings.style == Style::Blinking) {
        const bool lit = std::fmod(Clock::Time(), 2 * BlinkSeconds) < BlinkSeconds;
        SetPower(lit ? Power : 0);
    }
    // Words that fit stand still, and ShowWords has already set their area.
    if (written == columns) return;
    // Near the end the view reaches past the right edge, where the repeating texture shows the
    // dark start again.
    at = std::fmod(at + ColumnsPerSecond * dt, float(written));
    material->SetArea({at / float(written), 0}, {float(columns) / float(written), 1});
}

void BusRunningText::Rest(bool on) {
    // May be called before OnCreate: the state is kept, and Use follows it later.
    if (std::exchange(resting, on) != on && material) SetPower(on ? 0 : Power);
}

void BusRunningText::SetPower(float power) {
    material->Set("_EmissionColor", Colour{power, power, power, power});
}

void BusRunningText::OnFrame(float dt) {
    if (!material || resting || !panel->InUse()) return;
    const Show now = Now();
    if (now != shown) ChangeTo(now);
    if (now == Show::Words)
        RunWords(dt);
    else
        Play(now, dt);
}
