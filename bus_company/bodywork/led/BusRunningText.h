#pragma once

#include "bus_company/bodywork/led/LampField.h"
#include "engine/drawing/MeshRenderer.h"

// A display made of lamps on a bus: words that run through it, a pair of eyes, flashing lamps, or
// these in turn. What it shows comes with the body; only the words belong to the company.
class BusRunningText : public Component {
public:
    enum class Show { Words, Eyes, Flash, InTurn };
    enum class Style { Running, Still, Blinking };

    struct Settings {
        Show show = Show::Words;
        Colour colour{1, 0.25f, 0.08f, 1};
        Style style = Style::Running;
        Eyes eyes = Eyes::Calm;
        Flash flash = Flash::Police;
        Colour first{1, 0.08f, 0.05f, 1}, second{0.1f, 0.3f, 1, 1};  // of the eyes or lamps
        float wordsSeconds = 8, eyesSeconds = 6, flashSeconds = 0;   // in turn
        int rows = 32, columns = 0;  // 0: as many as its shape has room for
        int slot = 0;                // the renderer's material that is the display
    };
    explicit BusRunningText(Settings settings) : settings(std::move(settings)) {}

    const Settings& Look() const { return settings; }
    const std::string& Words() const { return words; }
    void Write(std::string text);
    void Rest(bool on);  // all lamps are off

    void OnCreate() override;
    void OnFrame(float dt) override;
    void OnDestroy() override;

private:
    int ColumnsOf(const MeshRenderer& panel) const;
    int LetterSize() const { return std::max(1, settings.rows / 8); }
    void DrawWords();
    void ShowWords();
    void Use(Ref<Texture> picture);
    void SetPower(float power);
    void Play(Show film, float dt);
    void RunWords(float dt);
    Show Now() const;
    void ChangeTo(Show now);

    Settings settings;
    std::string words = "PO Talvik TRANS";
    Ref<MeshRenderer> panel;
    Ref<Material> material;
    Ref<Texture> letters;
    LampFilm frames{1, 1};
    Show shown = Show::Words;
    int columns = 0, written = 0;  // how many are seen, and how many the words have in all
    float at = 0;                  // which column is at the left edge
    double played = 0;             // seconds of the film
    float tempo = 1, waits = 0;    // of the eyes
    bool resting = false;
};
