#pragma once

#include "engine/base/Event.h"
#include "engine/canvas/Pointer.h"

// Moves its content under a viewport, by drag and by wheel. The content always covers the viewport;
// a smaller one rests at the upper left.
class ScrollView : public PointerListener {
public:
    Ref<Box> content, viewport;  // the content lies in the viewport
    Ref<Box> bar, handle;  // if wanted; the handle lies in the bar, and both hide when all fits
    bool horizontal = false, vertical = true;
    float unitsPerNotch = 100;
    float slowDown = 0.135f;  // the share of its speed that is left after a second
    Event<float2> OnMoved;    // whatever moved it

    float2 Position() const;  // 0 to 1 on each axis; 1 is the top, as 0 is the left
    void SetPosition(float2 position);
    void Stop();

    void FollowBar(float2 screenPoint);  // a finger on the bar
    void Settle();                       // brings content and bar in order; comes by itself

    void OnLate(float) override;
    void OnDisable() override;
    void Join(CanvasParts& parts) override { parts.scroll = this; }

private:
    bool Hears(PointerCall call) const override;
    void Hear(PointerCall call, const PointerEvent& event) override;
    void MoveBy(float2 units);  // on the axes that scroll
    float2 Room() const;        // by how much the content is larger
    int BarAxis() const { return vertical ? 1 : 0; }

    bool dragged = false;
    float2 grip{0};   // from the finger to the content's place
    float2 speed{0};  // units a second
    float2 seenAt{0};
};
