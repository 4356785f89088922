#include "engine/drawing/Texture.h"

#include "engine/base/Log.h"
#include "engine/base/Resources.h"
#include "engine/drawing/Kept.h"
#include "engine/drawing/card/TextureOnCard.h"

namespace {

Kept<Texture>& Textures() {
    static Kept<Texture>& kept = *new Kept<Texture>;
    return kept;
}

}  // namespace

Texture::Texture(PictureData picture, TextureOptions options, bool packaged)
    : options(std::move(options)), packaged(packaged) {
    SetPixels(std::move(picture));
}

Ref<Texture> Texture::Make(PictureData picture, TextureOptions options) {
    return Textures().Keep(
        std::unique_ptr<Texture>(new Texture(std::move(picture), std::move(options), false)));
}

Ref<Texture> Texture::Named(std::string_view name) {
    return Textures().Named(name);
}

Ref<Texture> Texture::Packaged(std::string_view path, TextureOptions options) {
    if (const Ref<Texture> known = Named(path); known && known->packaged) return known;

    const auto file = Resources::Bytes(path);
    if (!file) return nullptr;
    PictureData picture = ReadPicture(*file);
    if (picture.Empty()) {
        Log::Warning("[Texture] " + std::string(path) + " is no PNG or JPEG picture");
        return nullptr;
    }
    options.name = path;
    return Textures().Keep(
        std::unique_ptr<Texture>(new Texture(std::move(picture), std::move(options), true)));
}

void Texture::SetPixels(PictureData picture) {
    pixels = std::make_shared<PictureData>(std::move(picture));
    width = pixels->width;
    height = pixels->height;
    if (onCard) onCard->Send(pixels);
}

void Texture::Put(const PictureData& part, int2 corner) {
    if (pixels.use_count() > 1) pixels = std::make_shared<PictureData>(*pixels);
    for (int y = 0; y < part.height && !pixels->Empty(); y++)
        std::copy_n(
            &part.pixels[size_t(y) * part.width], part.width, &pixels->At(corner.x, corner.y + y));
    if (onCard) onCard->SendPart(std::make_shared<PictureData>(part), corner);
}

void Texture::DropPixels() {
    if (Card::Opened()) TextureOnCard::Of(this);
    pixels = std::make_shared<PictureData>();
}

void Texture::Destroy() {
    if (!packaged) Textures().Destroy(*this);
}

void Texture::CardCloses() {
    for (const auto& texture : Textures())
        texture->onCard.reset();
}

Asset TextureAsset(std::string name, std::function<PictureData()> make, TextureOptions options) {
    if (Texture::Named(name)) return {std::move(name), [] { return [] {}; }};
    options.name = name;
    return {name, [make = std::move(make), options] {
                auto picture = std::make_shared<PictureData>(make());
                return [picture, options] { Texture::Make(std::move(*picture), options); };
            }};
}
