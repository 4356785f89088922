#include "car_wash/screens/Live.h"

void Live::Show(std::function<void()> what) {
    what();
    shown.push_back(std::move(what));
}

void Live::Says(Text& text, std::function<std::string()> words) {
    Show([&text, words = std::move(words)] { text.Set(words()); });
}

void Live::Tints(Component& part, std::function<Colour()> colour) {
    auto& graphic = *part.Owner().Get<Graphic>();
    Show([&graphic, colour = std::move(colour)] { graphic.SetColor(colour()); });
}

void Live::ShowsIf(Component& part, std::function<bool()> test) {
    Show([&part, test = std::move(test)] { part.Owner().SetActive(test()); });
}

void Live::Refresh() const {
    for (const auto& each : shown)
        each();
}

void Live::OnFrame(float dt) {
    constexpr float Every = 0.2f;
    sinceRefresh += dt;
    if (sinceRefresh < Every) return;
    sinceRefresh = 0;
    Refresh();
}
