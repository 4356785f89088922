#pragma once

#include "engine/drawing/Camera.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/card/MaterialOnCard.h"
#include "engine/drawing/card/MeshOnCard.h"

#include <utils/Entity.h>

// A renderer that is shown. It holds what it needs, so a mesh or material that is destroyed stays
// on the card until nothing shows it any more.
struct RendererOnCard final : Object::Follower {
    explicit RendererOnCard(const MeshRenderer& renderer);
    ~RendererOnCard();

    void Introduce();  // the next picture knows it as a newcomer
    void OnMove() override;
    void LookAgain();  // whether some eye sees it, and who draws its shadow
    void SendBones(const BoneMoves& moves);
    bool SendOverrides(const MeshRenderer& renderer);  // false: it has to be made anew
    static void SendMoved();                           // before each picture

    // Tells what each camera can see: its layers, as far as it looks. Answers whether that has
    // changed: then all renderers are to be sent again.
    static bool SetEyes(std::span<Camera* const> cameras);

private:
    void Add(const MeshOnCard::Piece& piece, const MeshRenderer& renderer);
    void SendPlace(uint8_t mark = 0);
    void SetOut();
    void ChooseShadow();

    Object& object;
    std::vector<utils::Entity> entities;  // one for each piece of the mesh
    std::shared_ptr<MeshOnCard> mesh;
    std::vector<std::shared_ptr<MaterialOnCard>> materials;  // some may be missing
    bool moved = false;                                      // since the last picture
    bool casts, bends, setsOut = false;
    bool castsNow = false;  // in the library's shadows, not in the kept ones
    float3 middle{0};
    int movedAt = 0;  // the picture; 0 when it has long come to rest
    bool isGround = false;
};
