#pragma once

#include "engine/drawing/Camera.h"
#include "engine/drawing/Quality.h"
#include "engine/drawing/Sky.h"
#include "engine/drawing/card/LookOnCard.h"
#include "engine/drawing/card/TextureOnCard.h"

#include <utils/Entity.h>

// What one camera sees.
class EyeOnCard {
public:
    // By its bit, each thing says whether this eye sees it. Of the eight, the last one marks what
    // has just come, the one before what wet ground mirrors, and the next serves all further eyes.
    static uint8_t Bit(size_t eye) { return static_cast<uint8_t>(1 << std::min<size_t>(eye, 5)); }
    static constexpr uint8_t Newcomer = 0x80, Mirrored = 0x40;

    explicit EyeOnCard(size_t index);
    ~EyeOnCard();
    EyeOnCard(const EyeOnCard&) = delete;

    void SendPose(const Camera& camera, int2 size);
    void SendLook(const Camera& camera, int2 size, const SkySettings& sky, const Quality& quality);
    void SetOverOthers(bool over);      // the first one fills the picture
    void Rehearse(bool newcomersOnly);  // a tiny picture, until the next SendPose
    void Draw(filament::Renderer& renderer) const;
    const filament::View& View() const { return *view; }

private:
    uint8_t bit;
    utils::Entity entity;
    filament::Camera* camera;
    filament::View* view;
    filament::ColorGrading* grading;

    void SendTarget(Ref<Texture> texture);
    void SendQuality(const SkySettings& sky, const Quality& quality, const Grading& wanted);

    std::shared_ptr<TextureOnCard> picture;  // where it draws, if not onto the screen
    filament::Texture* drawnInto = nullptr;
    filament::Texture* distances = nullptr;  // of what it draws there
    filament::RenderTarget* target = nullptr;
    std::unique_ptr<FinishOnCard> edges;  // softens them; none at the lowest tier
    std::unique_ptr<LookOnCard> look;     // after that; mostly none

    struct Sent {
        SkySettings sky;
        Quality quality;
        Grading grading;
        bool operator==(const Sent&) const = default;
    };
    std::optional<Sent> sent;
};
