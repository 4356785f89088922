#pragma once

#include "engine/drawing/Texture.h"
#include "engine/drawing/card/Card.h"

#include <filament/TextureSampler.h>

struct TextureOnCard {
    // The card's copy of a texture, made when first asked for. Without a texture it is plain white.
    static std::shared_ptr<TextureOnCard> Of(Ref<Texture> texture);
    // The same on a thing of the scene, where the quality may halve it.
    static std::shared_ptr<TextureOnCard> OnThing(Ref<Texture> texture);
    static void QualityChanges();
    static void FinishLevels();  // before a picture: of all that have changed, each once

    explicit TextureOnCard(const TextureOptions& options);
    ~TextureOnCard();
    TextureOnCard(const TextureOnCard&) = delete;

    void Send(std::shared_ptr<const PictureData> picture);
    void SendPart(std::shared_ptr<const PictureData> part, int2 corner);
    void Read(filament::Renderer& renderer, std::function<void(PictureData)> then) const;

    filament::Texture* texture = nullptr;  // another one once its size has changed
    filament::TextureSampler sampler;
    bool halved = false;

private:
    bool mipmaps;
    int layers;
    Ref<Texture> shown;  // on a thing
};
