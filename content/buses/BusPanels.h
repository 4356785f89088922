#pragma once

#include "content/buses/BusShape.h"

// The skin of a bus is cut into these pieces, so that each has the lines that it needs. On nose and
// tail `u` counts the way round (see BodySkin); at the corner it goes from the windscreen (0) to
// the flank (1); on the flank it is z.
enum class Piece { Nose, Corner, Flank, Tail };

constexpr int BothSides[] = {-1, 1};
constexpr float LiningInset = 0.05f;

// Cuts a bus out of its skin, and lays things on it.
class BusPanels {
public:
    // Seen from near the skin has holes behind its glass. From afar it is closed, and the glass
    // lies on it.
    enum class Detail { Near, Middle, Far };

    explicit BusPanels(const BusShape& bus) : bus(bus), skin(bus.outline) {}

    const BusShape& Bus() const { return bus; }
    const BodySkin& Skin() const { return skin; }
    Spot On(Piece piece, int side, float u, float height, float lift = 0) const;
    float TailStart() const;  // where the flank ends

    void CutWalls(Shape& shape, Detail detail) const;
    void CutRoof(Shape& shape, Detail detail) const;
    void AddLining(Shape& shape) const;  // the walls as seen from inside

    // What the driver has round him: padded posts, and thick frames round windscreen and window.
    void AddPosts(Shape& shape) const;
    void AddFrames(Shape& shape) const;

    void SetGlass(Shape& shape) const;
    void FillOpenings(Shape& shape, Detail detail) const;  // glass that nobody looks through
    void SetPane(Shape& shape, Piece piece, int side, const Pane& pane, float lift) const;

    // A strip of the skin between two lines, lifted off it.
    void Lay(Shape& shape, Piece piece, int side, float from, float to, const Line& low,
        const Line& high, float lift) const;
    void LayBoth(Shape& shape, Piece piece, float from, float to, const Line& low, const Line& high,
        float lift) const;

    // A round lamp or its ring.
    void LayRing(Shape& shape, Piece piece, int side, float u, float height, float inner,
        float outer, float lift) const;

private:
    // How a piece of the skin is cut: its lines, and the openings in it.
    struct Pattern {
        Piece piece;
        int side;
        std::vector<float> columns, heights;
        std::vector<PaneRow> openings;
        bool arches;  // over the wheels
    };
    std::vector<Pattern> Patterns(Detail detail, Detail openings) const;
    std::vector<PaneRow> Openings(Piece piece, int side, Detail detail) const;
    std::vector<float> Columns(Piece piece, Detail detail) const;
    std::vector<float> Heights(Detail detail) const;
    float ArchAt(float z) const;  // the lower edge of the flank
    void Cut(Shape& shape, const Pattern& pattern, float lift) const;
    void AddFrame(Shape& shape, Piece piece, int side, const Pane& pane) const;

    const BusShape& bus;
    BodySkin skin;
};
