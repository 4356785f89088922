#include "engine/drawing/Texture.h"

#include "engine/base/Log.h"
#include "engine/base/Resources.h"
#include "engine/drawing/Kept.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/card/TextureOnCard.h"

namespace {

Kept<Texture>& Textures() {
    static Kept<Texture>& kept = *new Kept<Texture>;
    return kept;
}

PictureData ReadPackaged(const std::string& path) {
    const auto file = Resources::Bytes(path);
    if (!file) return {};
    PictureData picture = ReadPicture(*file);
    if (picture.Empty()) Log::Warning("[Texture] " + path + " is no PNG or JPEG picture");
    return picture;
}

}  // namespace

Texture::Texture(PictureData picture, TextureOptions options, bool packaged)
    : options(std::move(options)), packaged(packaged) {
    SetPixels(std::move(picture));
}

Ref<Texture> Texture::Make(PictureData picture, TextureOptions options) {
    return Keep(std::move(picture), std::move(options), false);
}

Ref<Texture> Texture::Named(std::string_view name) {
    return Textures().Named(name);
}

Ref<Texture> Texture::Packaged(std::string_view path, TextureOptions options) {
    if (const Ref<Texture> known = Named(path); known && known->packaged) return known;

    options.name = path;
    const auto read = [name = options.name] { return ReadPackaged(name); };
    return Keep(read(), std::move(options), true, read);
}

Ref<Texture> Texture::Keep(PictureData picture, TextureOptions options, bool packaged, Maker make) {
    if (packaged && picture.Empty()) return nullptr;
    const Ref<Texture> kept = Textures().Keep(
        std::unique_ptr<Texture>(new Texture(std::move(picture), std::move(options), packaged)));
    kept->makeAgain = std::move(make);
    return kept;
}

std::shared_ptr<const PictureData> Texture::Read() const {
    if (!pixels->Empty() || !makeAgain) return pixels;
    const auto again = std::make_shared<PictureData>(makeAgain());
    if (!dropped) pixels = again;
    return again;
}

const PictureData& Texture::Pixels() const {
    if (!dropped) Read();
    return *pixels;
}

void Texture::SetPixels(PictureData picture) {
    pixels = std::make_shared<PictureData>(std::move(picture));
    makeAgain = nullptr;
    dropped = false;
    width = pixels->width;
    height = pixels->height;
    if (onCard) onCard->Send(pixels);
}

void Texture::Put(const PictureData& part, int2 corner) {
    Pixels();
    makeAgain = nullptr;
    if (pixels.use_count() > 1) pixels = std::make_shared<PictureData>(*pixels);
    for (int y = 0; y < part.height && !pixels->Empty(); y++)
        std::copy_n(
            &part.pixels[size_t(y) * part.width], part.width, &pixels->At(corner.x, corner.y + y));
    if (!onCard) return;
    if (onCard->halved) return onCard->Send(pixels);
    onCard->SendPart(std::make_shared<PictureData>(part), corner);
}

void Texture::DropPixels() {
    if (Card::Opened()) TextureOnCard::Of(this);
    pixels = std::make_shared<PictureData>();
    dropped = true;
}

void Texture::ReleaseUnused() {
    Material::ReleaseUnused();
    for (const auto& texture : Textures()) {
        if (texture->onCard.use_count() > 1) continue;
        if (texture->makeAgain) texture->pixels = std::make_shared<PictureData>();
        if (texture->makeAgain || !texture->pixels->Empty()) texture->onCard.reset();
    }
}

void Texture::Destroy() {
    if (!packaged) Textures().Destroy(*this);
}

void Texture::CardCloses() {
    for (const auto& texture : Textures())
        texture->onCard.reset();
}

Asset Texture::MakeLater(Maker make, TextureOptions options, bool packaged) {
    const Ref<Texture> known = Named(options.name);
    const bool released = known && known->makeAgain && known->pixels->Empty() && !known->onCard;
    if (known && !released) return {options.name, [] { return [] {}; }};
    return {options.name, [=] {
                auto picture = std::make_shared<PictureData>(make());
                return [=] {
                    if (known)
                        known->pixels = picture;
                    else
                        Keep(std::move(*picture), options, packaged, make);
                };
            }};
}

Asset TextureAsset(std::string name, std::function<PictureData()> make, TextureOptions options) {
    options.name = std::move(name);
    return Texture::MakeLater(std::move(make), std::move(options), false);
}

Asset TextureAsset(std::string path, TextureOptions options) {
    options.name = path;
    return Texture::MakeLater([path] { return ReadPackaged(path); }, std::move(options), true);
}
