#pragma once

#include "bus_company/screens/map/MapPicture.h"
#include "bus_company/shell/BusTexts.h"
#include "bus_company/shell/Overlay.h"

#include <functional>
#include <optional>

// The map of the company's world: its roads, and its buses on them. It can be dragged, and zoomed
// by buttons, wheel and two fingers; it flies to a bus. Place and zoom stay for the next visit.
class OperationsMap : public OverlayPart {
public:
    static constexpr int Order = Overlay::Order + 3;

    int zoom = -1;   // a step of MapZoomW; -1 chooses one, and comes home
    float2 pos{0};   // from the middle of the view to that of the map
    int focus = -1;  // the bus that it last flew to

    void OnFrame(float) override;
    void Fill(Box& body);

    void ZoomBy(int steps);
    void FlyTo(int busUid);

private:
    struct Flight {
        float2 fromSize, toSize, fromPos, toPos;
        float seconds, passed = 0;
        int zoom;  // where it ends
    };

    float2 ViewSize() const;
    float2 SizeAt(int step) const;
    float2 Held(float2 place, float2 size) const;  // where such a map still covers the view
    void Fly(int step, float2 to, float seconds);
    void Glide(float seconds);
    bool Pinch();
    void Settle();

    void AddBuses(Box& map, ScrollView& list);
    void AddBus(Box& map, const BusState& bus, const Whereabouts& where);
    void AddPlate(Box& dot, const std::string& words, bool always);
    void AddBusRow(ScrollView& list, const BusState& bus, const Whereabouts& where);
    std::string RowText(const BusState& bus, bool returning) const;
    void AddRoutes(ScrollView& list);
    void AddButtons(Box& view);
    void AddHint(Box& view);
    bool MoveDots();
    bool Shown(const BusState& bus) const;

    struct Mark {
        int bus;
        bool returning;
        Ref<Box> dot;
        Ref<Text> words;  // in the list
    };
    std::vector<Mark> marks;
    map_picture::Writing written;
    Ref<Box> ring, view, map;
    Ref<ScrollView> drag;
    Subscription drags;
    std::optional<Flight> flight;
    float pinchFrom = -1;  // between the fingers, in pixels
    float2 pinchSize{0}, pinchPos{0};
    float wheelRests = 0, nextMove = 0;
    double builtAt = 0;
    std::optional<std::string> shownPool;
};
