#include "content/characters/Clothes.h"

#include "content/characters/Sewing.h"
#include "driving/menu/outfits/Wardrobe.h"
#include "engine/base/Number.h"

namespace {

struct Sewn {
    std::string name;
    std::function<MeshData()> make;
};

// In the order of the parts. Two outfits that leave the same skin bare share it, and so on.
std::vector<Sewn> PiecesOf(const Character& who, const Worn& worn) {
    const Outfit cuts = CutsOf(who, worn);
    const auto form = std::make_shared<const Form>(who);
    const std::string own = "Character/" + who.name + "/";
    const bool scarf = cuts.hat.kind == HatCut::Kind::Headscarf;
    const std::string bare = Digits(cuts.top.sleeves) + " " + Digits(cuts.pants.ends) +
                             (cuts.pants.kind == PantsCut::Kind::Sarong ? " sarong" : "") +
                             (cuts.shoes.kind == ShoesCut::Kind::Sandals ? " feet" : "") +
                             (scarf ? " scarf" : "");
    return {
        {own + "Skin " + bare, [=] { return MakeSkin(*form, cuts); }},
        {own + "Top " + worn.top, [=] { return MakeTop(*form, cuts.top); }},
        {own + "Pants " + worn.pants, [=] { return MakePants(*form, cuts.pants); }},
        {own + "Shoes " + worn.shoes, [=] { return MakeShoes(*form, cuts.shoes); }},
        {own + "Hair under " + Digits(int(cuts.hat.kind)),
            [=] { return MakeHair(*form, cuts.hat.kind); }},
        {own + "Hat " + worn.hat, [=] { return MakeHat(*form, cuts.hat); }},
    };
}

}  // namespace

Worn Clothes::FromMaterials() const {
    const auto item = [&](int part) {
        const auto materials = parts[part].shown->Materials();
        return std::string(Wardrobe::ItemOf(materials.front()->Name()));
    };
    return {item(1), item(2), item(3), item(5)};
}

void Clothes::Fit() {
    const Worn now = FromMaterials();
    if (fitted == now) return;
    fitted = now;
    const std::vector<Sewn> pieces = PiecesOf(who, now);
    for (size_t i = 0; i < pieces.size(); ++i) {
        const Ref<Mesh> mesh = Mesh::Once(pieces[i].name, pieces[i].make);
        const bool there = mesh->VertexCount() > 0;
        if (there) parts[i].shown->SetMesh(mesh);
        parts[i].shown->SetVisible(there);
    }
}

std::vector<Asset> Clothes::Assets(const Character& who, const Worn& worn) {
    std::vector<Asset> assets;
    for (const Sewn& piece : PiecesOf(who, worn))
        assets.push_back(MeshAsset(piece.name, piece.make));
    return assets;
}
