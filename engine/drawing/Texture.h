#pragma once

#include "engine/base/Math.h"
#include "engine/objects/Ref.h"
#include "engine/pictures/Picture.h"
#include "engine/scenes/Scenes.h"

#include <memory>

enum class Wrap { Clamp, Repeat };

struct TextureOptions {
    std::string name;
    Wrap wrapX = Wrap::Clamp, wrapY = Wrap::Clamp;
    bool smooth = true;
    bool mipmaps = false;
    int layers = 1;  // above 1 it fills a space: its layers stand one upon the other in the picture
    std::string shader = "canvas";  // the material that draws it on the canvas
};

// A picture that materials and the canvas show.
class Texture : public Target {
public:
    static Ref<Texture> Make(PictureData picture, TextureOptions options = {});
    // A packaged picture, by its path without ending: "Corva/LoadingLogo". None if there is none.
    static Ref<Texture> Packaged(std::string_view path, TextureOptions options = {.mipmaps = true});
    static Ref<Texture> Named(std::string_view name);

    int Width() const { return width; }
    int Height() const { return height; }
    const std::string& Name() const { return options.name; }
    const TextureOptions& Options() const { return options; }
    const PictureData& Pixels() const;  // empty once dropped
    void SetPixels(PictureData picture);
    void Put(const PictureData& part, int2 corner);  // into the picture; the rest stays
    void DropPixels();                               // keeps only the graphics card's copy
    void Destroy();                                  // never destroys a packaged one

    // Gives back the memory of those that nothing shows. Every Ref stays good: what is needed again
    // is read or sent again.
    static void ReleaseUnused();

private:
    friend class Studio;
    friend struct TextureOnCard;
    friend Asset TextureAsset(std::string, std::function<PictureData()>, TextureOptions);
    friend Asset TextureAsset(std::string, TextureOptions);
    Texture(PictureData picture, TextureOptions options, bool packaged);
    using Maker = std::function<PictureData()>;
    static Ref<Texture> Keep(
        PictureData picture, TextureOptions options, bool packaged, Maker make = nullptr);
    static Asset MakeLater(Maker make, TextureOptions options, bool packaged);
    std::shared_ptr<const PictureData> Read() const;  // makes them again if they were released
    static void CardCloses();

    TextureOptions options;
    Maker makeAgain;  // none if only the pixels know how it looks
    mutable std::shared_ptr<PictureData> pixels;  // shared with the card while it reads them
    bool dropped = false;
    int width = 0, height = 0;
    bool packaged = false;
    std::shared_ptr<struct TextureOnCard> onCard;
};

// For a scene's table: the picture is made on a worker thread while frames go on.
Asset TextureAsset(
    std::string name, std::function<PictureData()> make, TextureOptions options = {});
Asset TextureAsset(std::string path, TextureOptions options = {.mipmaps = true});  // a packaged one

// A part of a texture for the canvas. 100 pixels are one unit; borders are left, bottom, right,
// top.
struct Sprite {
    Ref<Texture> texture;
    float4 area{
        0, 0, 0, 0};  // x, y, width and height in pixels from the lower left; all 0 is the whole
    float4 border{0, 0, 0, 0};
    float2 pivot{0.5f, 0.5f};
    std::string name;

    bool operator==(const Sprite&) const = default;
};
