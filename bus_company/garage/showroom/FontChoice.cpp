/*
 * Draws a font's name in that font between two arrow buttons, and hands the neighbouring font's
 * file to the caller's callback.
 */
#include "bus_company/garage/showroom/FontChoice.h"

#include "app/sound/SoundManager.h"
#include "bus_company/bodywork/LetteringFonts.h"
#include "engine/base/TX.h"

void AddFontChoice(Box& place, const std::string& file, const std::string& title, Colour ink,
    std::function<void(const std::string& file)> choose) {
    using Kit = OverlayKit;
    constexpr float Arrow = 52;
    for (const int step : {-1, 1}) {
        const bool back = step < 0;
        Kit::Btn(place, back ? "<" : ">",
            {.name = back ? "FontBack" : "FontNext",
                .anchor = {back ? 0.0f : 1.0f, 0.5f},
                .pos = {back ? Arrow / 2 : -Arrow / 2, 0},
                .size = {Arrow, 40},
                .font = 18,
                .color = Kit::CardHi},
            [file, step, choose] {
                // The file is a copy from the time of drawing, so the caller has to draw this anew
                // after a choice; otherwise a second press gives the same neighbour again.
                SoundManager::playClick();
                choose(FontAfter(file, step).file);
            });
    }
    // A step of 0 asks for the entry of the file itself.
    const LetteringFont& font = FontAfter(file, 0);
    Box& card = Kit::Card(place, {{0, 0}, {1, 1}, {Arrow + 6, 1}, {-Arrow - 6, -1}});
    Text& label = Kit::T(card, title + (*font.label ? font.label : TX::T("Auto")),
        {{0, 0}, {1, 1}, {6, 0}, {-6, 0}},
        {.font = 18, .color = ink, .align = Align::Centre, .bestFitFrom = 10});
    TextFormat format = label.Format();
    format.font = font.file;
    label.SetFormat(format);
}
