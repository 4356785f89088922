#include "engine/drawing/card/TextureOnCard.h"

#include "engine/drawing/Quality.h"
#include "engine/drawing/card/MaterialOnCard.h"

#include <filament/RenderTarget.h>
#include <filament/Renderer.h>
#include <filament/Texture.h>

#include <set>

namespace {

constexpr uint8_t AllLevels = 0xFF;
constexpr uint32_t White = 0xFFFFFFFF;

std::set<TextureOnCard*> onThings;
std::set<TextureOnCard*> withOldLevels;  // their smaller copies for afar show what was there before

filament::TextureSampler SamplerFor(const TextureOptions& options) {
    using Sampler = filament::TextureSampler;
    const auto wrap = [](Wrap wrap) {
        return wrap == Wrap::Repeat ? Sampler::WrapMode::REPEAT : Sampler::WrapMode::CLAMP_TO_EDGE;
    };
    Sampler sampler(options.smooth ? Sampler::MagFilter::LINEAR : Sampler::MagFilter::NEAREST);
    if (options.mipmaps) sampler.setMinFilter(Sampler::MinFilter::LINEAR_MIPMAP_LINEAR);
    sampler.setWrapModeS(wrap(options.wrapX));
    sampler.setWrapModeT(wrap(options.wrapY));
    return sampler;
}

}  // namespace

std::shared_ptr<TextureOnCard> TextureOnCard::Of(Ref<Texture> texture) {
    if (!texture) {
        static const Ref<Texture> white = Texture::Make(PictureData::Filled(1, 1, White));
        texture = white;
    }
    if (!texture->onCard) {
        texture->onCard = std::make_shared<TextureOnCard>(texture->options);
        texture->onCard->Send(texture->Read());
    }
    return texture->onCard;
}

std::shared_ptr<TextureOnCard> TextureOnCard::OnThing(Ref<Texture> texture) {
    if (texture && !texture->onCard && texture->options.mipmaps && texture->options.layers == 1) {
        texture->onCard = std::make_shared<TextureOnCard>(texture->options);
        texture->onCard->shown = texture;
        onThings.insert(texture->onCard.get());
        texture->onCard->Send(texture->Read());
    }
    return Of(texture);
}

void TextureOnCard::QualityChanges() {
    static bool before = false;
    if (std::exchange(before, Quality::Now().halfPictures) == before) return;
    for (TextureOnCard* each : onThings) {
        if (each->halved != Quality::Now().halfPictures && each->shown && !each->shown->dropped)
            each->Send(each->shown->Read());
    }
}

TextureOnCard::TextureOnCard(const TextureOptions& options)
    : sampler(SamplerFor(options)), mipmaps(options.mipmaps), layers(options.layers) {}

void TextureOnCard::FinishLevels() {
    for (TextureOnCard* each : std::exchange(withOldLevels, {}))
        each->texture->generateMipmaps(Card::Engine());
}

TextureOnCard::~TextureOnCard() {
    withOldLevels.erase(this);
    onThings.erase(this);
    Card::Engine().destroy(texture);
}

void TextureOnCard::Send(std::shared_ptr<const PictureData> picture) {
    // The card knows no pictures without pixels.
    if (picture->Empty()) {
        picture = std::make_shared<const PictureData>(PictureData::Filled(1, 1, White));
    }
    halved = shown && Quality::Now().halfPictures;
    if (halved) picture = std::make_shared<const PictureData>(Halved(*picture));
    const auto width = static_cast<uint32_t>(picture->width);
    const auto height = static_cast<uint32_t>(picture->height / layers);
    if (!texture || texture->getWidth() != width || texture->getHeight() != height) {
        filament::Texture* old = texture;
        // Colours stay as they were written, in sRGB: the canvas wants them so, and the materials
        // know.
        filament::Texture::Builder builder;
        builder.width(width)
            .height(height)
            .levels(mipmaps ? AllLevels : 1)
            .format(filament::Texture::InternalFormat::RGBA8);
        if (layers > 1)
            builder.depth(layers).sampler(filament::Texture::Sampler::SAMPLER_3D);
        else
            builder.usage(filament::Texture::Usage::DEFAULT |
                          filament::Texture::Usage::COLOR_ATTACHMENT);  // cameras may draw into it
        texture = builder.build(Card::Engine());
        MaterialOnCard::TextureChanged(*this);
        Card::Engine().destroy(old);
    }
    SendPart(picture, {0, 0});
}

void TextureOnCard::SendPart(std::shared_ptr<const PictureData> part, int2 corner) {
    using Buffer = filament::Texture::PixelBufferDescriptor;
    Card::given += part->pixels.size() * sizeof(uint32_t);
    auto pixels = Lend<Buffer>(part, part->pixels.data(), part->pixels.size() * sizeof(uint32_t),
        filament::Texture::Format::RGBA, filament::Texture::Type::UBYTE);
    if (layers > 1)
        texture->setImage(Card::Engine(), 0, 0, 0, 0, part->width, part->height / layers, layers,
            std::move(pixels));
    else
        texture->setImage(
            Card::Engine(), 0, corner.x, corner.y, part->width, part->height, std::move(pixels));
    if (mipmaps) withOldLevels.insert(this);
}

void TextureOnCard::Read(
    filament::Renderer& renderer, std::function<void(PictureData)> then) const {
    struct Reading {
        PictureData picture;
        std::function<void(PictureData)> then;
    };
    const auto width = uint32_t(texture->getWidth()), height = uint32_t(texture->getHeight());
    auto* reading = new Reading{PictureData::Filled(width, height), std::move(then)};
    using Buffer = filament::backend::PixelBufferDescriptor;
    filament::RenderTarget* source = filament::RenderTarget::Builder()
                                         .texture(filament::RenderTarget::COLOR, texture)
                                         .build(Card::Engine());
    renderer.readPixels(source, 0, 0, width, height,
        Buffer(
            reading->picture.pixels.data(), reading->picture.pixels.size() * sizeof(uint32_t),
            filament::backend::PixelDataFormat::RGBA, filament::backend::PixelDataType::UBYTE,
            [](void*, size_t, void* user) {
                const std::unique_ptr<Reading> done(static_cast<Reading*>(user));
                done->then(TurnedOver(done->picture));  // the card reads the upper row first
            },
            reading));
    Card::Engine().destroy(source);
}
