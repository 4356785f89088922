/*
 * Builds a sign out of a coloured board with words before it, then turns it to the main camera in
 * each late frame. Board and words hang below a child called Face, and only that child is switched
 * on and off. The sign's own object stays active, so OnLate can bring the face back.
 */
#include "bus_company/depot/Text3DSign.h"

#include "bus_company/depot/CorvaExplore.h"
#include "engine/drawing/Camera.h"

Text3DSign& Text3DSign::Add(
    Object& parent, const char* name, const std::string& words, const Style& style) {
    const Ref<Material> board = Material::Shared("letters", name);
    board->Set("_BaseColor", style.board);

    auto& sign = parent.Add(name).Add<Text3DSign>();
    sign.seenFrom = style.seenFrom;
    sign.face = sign.Owner().Add("Face");
    auto& quad = sign.face->Add("Board").Add<MeshRenderer>(UnitQuad(), board);
    quad.SetShadows(false, false);
    quad.Owner().SetLocalScale({style.size.x, style.size.y, 1});
    // The sign's z axis points away from the viewer, so this puts the board just behind the words.
    quad.Owner().SetLocalPosition({0, 0, 0.02f});

    constexpr float LettersShare = 7;  // of its height; size 10 makes letters of one metre
    auto& text = sign.face->Add("Words").Add<WorldText>();
    text.SetBox(style.size);
    TextFormat format = text.Format();
    // A board 0.62 high gives 0.62 * 7 = 4.34, rounded to 4, which is letters of 0.4 metres.
    format.size = int(std::lround(style.size.y * LettersShare));
    format.bold = true;
    text.SetFormat(format);
    text.SetColour(style.ink);
    text.Set(words);
    return sign;
}

void Text3DSign::OnLate(float) {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const float3 view = Owner().Position() - camera->Owner().Position();
    const bool shown = glm::length(view) < seenFrom && !CorvaExplore::Active;
    if (face->Active() != shown) face->SetActive(shown);
    if (shown) Owner().SetRotation(LookAlong(view));
}
