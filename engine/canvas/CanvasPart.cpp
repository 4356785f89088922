/*
 * Finds an object's canvas components in one pass. AsPart remembers for each component type
 * whether it is a CanvasPart, so its dynamic_cast runs once per type, and each working part enters
 * itself by Join.
 */
#include "engine/canvas/Canvas.h"

namespace {

// Asking each component for its class would take longer than all the rest.
CanvasPart* AsPart(Component& component) {
    enum class Answer : char { Unknown, No, Yes };
    static std::vector<Answer> answers;  // by type
    const auto type = static_cast<size_t>(component.Type().index);
    if (type >= answers.size()) answers.resize(type + 1);

    // Taken after the resize, which may move the answers. New ones start as Unknown.
    Answer& answer = answers[type];
    if (answer == Answer::Unknown)
        answer = dynamic_cast<CanvasPart*>(&component) ? Answer::Yes : Answer::No;
    return answer == Answer::Yes ? static_cast<CanvasPart*>(&component) : nullptr;
}

}  // namespace

CanvasParts::CanvasParts(const Object& object) {
    for (const auto& component : object.Components()) {
        CanvasPart* part = AsPart(*component);
        if (!part) continue;
        if (part->Working())
            part->Join(*this);
        else if (dynamic_cast<Canvas*>(part))
            hidden = true;
    }
}
