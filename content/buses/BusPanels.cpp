/*
 * Turns the shape of a bus into its skin, with holes for the panes, and into what lies on that
 * skin: lining, frames, glass, roof and strips. On translates a place on one of four pieces into a
 * point of the body, and everything else goes through it. Patterns gathers the grid and the
 * openings of each piece and side; Cut and FillOpenings then draw the skin round the holes and a
 * simple filling within them. Detail decides how fine the grid is and whether panes keep their
 * rims and round corners. A positive lift points outwards, a negative one into the cabin.
 */
#include "content/buses/BusPanels.h"

#include <algorithm>
#include <cmath>
#include <span>

namespace {

constexpr float TailLamps = 2.28f;  // how far round they begin
constexpr float Edge = 1e-4f;       // half the width of what counts as an upright line
constexpr Look Padding{.colour = 0xB7A488, .roughness = 0.85f, .glow = 0.03f},
    Rubber{.colour = 0x3A342E, .roughness = 0.7f, .glow = 0.02f};
constexpr float HoleInset = 0.6f;  // of the rim: the hole ends behind the black

struct Edges {
    float low, high;
};

// From where to where the skin is open behind a pane. Those in the middle of nose and tail run on.
float2 HoleEnds(const Pane& pane) {
    const float inset = pane.rim * HoleInset;
    // On the flank a pane runs from front to back, so from is the greater number there; the hole
    // needs its ends in rising order.
    const float low = std::min(pane.from, pane.to), high = std::max(pane.from, pane.to);
    // A pane that begins at exactly 0 or ends at exactly 3 touches the middle of nose or tail. Its
    // hole is moved out past the grid, to -1 or 4, so no edge is cut where the other half carries
    // on.
    return {low == 0 ? -1 : low + inset, high == 3 ? 4 : high - inset};
}

// Near its ends a pane with round corners is less high, above and below.
float CornerCut(const Pane& pane, float toEnd) {
    // The cut follows a quarter circle. With a corner of 0.1 it is 0.1 at the very end, 0.02 at a
    // distance of 0.04, and 0 from 0.1 on. toEnd must not be negative, or the root is taken of a
    // negative number.
    const float missing = std::max(pane.corner - toEnd, 0.0f);
    return pane.corner - std::sqrt(pane.corner * pane.corner - missing * missing);
}

// Where no pane stands, the edges of its row meet, and the skin is closed.
Edges HoleAt(const PaneRow& row, float u) {
    for (const Pane& pane : row) {
        const float2 ends = HoleEnds(pane);
        // The ends themselves count as closed, which is why Patterns puts a column on either side
        // of them.
        if (u <= ends.x || u >= ends.y) continue;
        const float inset = pane.rim * HoleInset +
                            CornerCut(pane, std::min(u - ends.x, ends.y - u));
        return {pane.low(u) + inset, pane.high(u) - inset};
    }
    // Equal edges are the sign for closed that other code tests for. The sheets below and above
    // meet at this height: for a pane from 1.0 to 2.0 that is 1.5. The row must hold at least one
    // pane.
    const Pane& first = row.front();
    const float middle = (first.low(first.from) + first.high(first.from)) / 2;
    return {middle, middle};
}

std::vector<float> Between(float from, float to, float step) {
    // No piece is wider than step, and there is always at least one: 0 to 1 by 0.3 gives four
    // pieces of 0.25. from may be the greater end.
    const int count = std::max(1, static_cast<int>(std::ceil(std::abs(to - from) / step)));
    std::vector<float> values;
    for (float share : Steps(count))
        values.push_back(std::lerp(from, to, share));
    return values;
}

}  // namespace

// What u means depends on the piece. On nose and tail it runs along the skin, from 0 in the middle
// of the nose to 3 in the middle of the tail; on the corner it is a share from 0 to 1; on the
// flank it is z. height is the same for all.
Spot BusPanels::On(Piece piece, int side, float u, float height, float lift) const {
    float along = u;
    // The corner ends upright at doorBack, and the place along the skin that belongs to this z
    // changes with the height. So the far end is looked up anew for each height.
    if (piece == Piece::Corner)
        along = std::lerp(ScreenEdge, skin.AlongAt(bus.doorBack, height), u);
    if (piece == Piece::Flank) along = skin.AlongAt(u, height);
    if (piece == Piece::Tail && u < TailLamps) {
        // The flank ends upright, so the tail's first lines give way to it.
        const float first = skin.AlongAt(TailStart(), 1),
                    share = (TailLamps - u) / (TailLamps - first);
        along += (skin.AlongAt(TailStart(), height) - first) * share;
    }
    // The livery has a seam down the middle of the nose.
    return skin.At(side * std::max(along, 1e-5f), height, lift);
}

float BusPanels::TailStart() const {
    // Flank and tail meet at this z. It is measured at height 1 and used by Columns for both
    // pieces, so they share one edge.
    return bus.outline.tail(1) + bus.outline.tailDepth + 0.08f;
}

float BusPanels::ArchAt(float z) const {
    float edge = bus.outline.sill;
    const auto rise = [&](float axle) {
        const float away = std::abs(z - axle);
        if (away >= ArchRadius) return;
        // The greater value wins, so the edge never drops below the sill, and where the arches of
        // two axles overlap the higher one counts. Right over an axle the edge is at WheelRadius +
        // ArchRadius - 0.02.
        edge = std::max(
            edge, WheelRadius + std::sqrt(ArchRadius * ArchRadius - away * away) - 0.02f);
    };
    rise(bus.frontAxle);
    for (float axle : bus.rearAxles)
        rise(axle);
    return edge;
}

std::vector<PaneRow> BusPanels::Openings(Piece piece, int side, Detail detail) const {
    // The rows are copies, so clearing their rims below leaves the bus as it was. In each list the
    // rows must go from the lowest up, because Cut fills the space between one row and the next.
    std::vector<PaneRow> rows;
    switch (piece) {
    case Piece::Nose: rows = bus.noseGlass; break;
    case Piece::Flank: rows = bus.sideGlass; break;
    case Piece::Tail: rows = bus.tailGlass; break;
    case Piece::Corner:
        // The door is a part of its own, except from afar, where only its window counts.
        if (side > 0)
            rows = {bus.driverGlass};
        else if (detail == Detail::Far)
            rows = {{{.from = 0.05f, .to = 0.95f, .low = 1, .high = bus.doorTop - 0.04f}}};
        else
            return {{{.from = -1,
                .to = 2,
                .low = DoorSill,
                .high = bus.doorTop,
                .rim = 0,
                .corner = 0}}};
    }
    // Without rims the holes reach to the full size of the pane, and without corners they are
    // square.
    if (detail == Detail::Near) return rows;
    for (PaneRow& row : rows) {
        for (Pane& pane : row)
            pane.rim = pane.corner = 0;
    }
    return rows;
}

std::vector<float> BusPanels::Columns(Piece piece, Detail detail) const {
    const bool near = detail == Detail::Near, far = detail == Detail::Far;
    if (piece == Piece::Nose) return Between(0, ScreenEdge, near ? 0.07f : far ? 0.4f : 0.15f);
    if (piece == Piece::Corner) return Between(0, 1, near ? 0.25f : far ? 1 : 0.5f);
    if (piece == Piece::Tail) {
        // This first column is the value that On calls first, where the tail takes over the
        // upright end of the flank.
        return Between(skin.AlongAt(TailStart(), 1), 3, near ? 0.1f : far ? 0.5f : 0.2f);
    }
    // From afar a step of 20 leaves a single piece for any flank up to that length.
    std::vector<float> columns = Between(TailStart(), bus.doorBack, near ? 0.3f : far ? 20 : 1.5f);
    // From afar the arches are not cut at all, as Patterns says too, so columns for them would be
    // wasted.
    if (far) return columns;
    std::vector<float> axles = bus.rearAxles;
    axles.push_back(bus.frontAxle);
    for (float axle : axles) {
        for (float share : Steps(near ? 12 : 6)) {
            // Equal angles give columns that lie closer where the arch is steep. The factor 0.999
            // keeps the outermost just inside the arch, and the two columns added afterwards stand
            // just outside, so the edge drops to the sill between them.
            columns.push_back(axle + 0.999f * ArchRadius * std::cos(Pi * share));
        }
        columns.insert(columns.end(), {axle - ArchRadius - 0.001f, axle + ArchRadius + 0.001f});
    }
    return Sorted(std::move(columns));
}

// The skin bends where its outline has points.
std::vector<float> BusPanels::Heights(Detail detail) const {
    const BodyOutline& outline = bus.outline;
    if (detail == Detail::Far)
        return {outline.sill, std::lerp(outline.sill, outline.eave, 0.45f), outline.eave};
    std::vector<float> heights;
    for (float2 point : outline.halfWidth.Points())
        heights.push_back(point.x);
    if (detail == Detail::Near) {
        // The loop counts down over the points that were there at the start, so the middles added
        // at the end are not halved again.
        for (size_t i = heights.size() - 1; i > 0; i--)
            heights.push_back((heights[i] + heights[i - 1]) / 2);
        for (float2 point : outline.nose.Points())
            heights.push_back(point.x);
    }
    return Sorted(std::move(heights), 0.03f);
}

// The grid and the openings can have different detail: the lining takes a coarser grid, but holes
// with rims and corners as seen from close by.
std::vector<BusPanels::Pattern> BusPanels::Patterns(Detail detail, Detail openings) const {
    std::vector<Pattern> patterns;
    for (Piece piece : {Piece::Nose, Piece::Corner, Piece::Flank, Piece::Tail}) {
        for (int side : BothSides) {
            Pattern pattern{piece, side, Columns(piece, detail), Heights(detail),
                Openings(piece, side, openings), piece == Piece::Flank && detail != Detail::Far};
            const float first = pattern.columns.front(), last = pattern.columns.back();
            for (const PaneRow& row : pattern.openings) {
                for (const Pane& pane : row) {
                    // Two columns close together make the upright edge, two more the round corners.
                    const float2 ends = HoleEnds(pane);
                    for (float end : {ends.x, ends.y}) {
                        // Ends beyond the grid belong to panes that run on over the middle, or to
                        // the doorway, and need no edge.
                        if (end <= first || end >= last) continue;
                        const float inwards = end == ends.x ? pane.corner : -pane.corner;
                        // A hole that begins at 0.5 with a corner of 0.1 gets columns at 0.4999,
                        // 0.5001, 0.53 and 0.6. At its other end the last two go the opposite way,
                        // into the hole.
                        pattern.columns.insert(pattern.columns.end(),
                            {end - Edge, end + Edge, end + 0.3f * inwards, end + inwards});
                    }
                }
            }
            pattern.columns = Sorted(std::move(pattern.columns), Edge);
            patterns.push_back(std::move(pattern));
        }
    }
    return patterns;
}

void BusPanels::CutWalls(Shape& shape, Detail detail) const {
    for (const Pattern& pattern : Patterns(detail, detail))
        Cut(shape, pattern, 0);
}

void BusPanels::AddLining(Shape& shape) const {
    // The holes have to be those of the near skin, or lining would show behind the glass.
    for (const Pattern& pattern : Patterns(Detail::Middle, Detail::Near))
        Cut(shape, pattern, -LiningInset);
}

// They stand where two sheets of the lining meet, and round them off.
void BusPanels::AddPosts(Shape& shape) const {
    constexpr float Half = 0.05f, Thick = 0.035f;
    shape.look = Padding;
    const auto post = [&](int side, auto place) {
        const auto sheet = [&](float u, float v) {
            // The direction is swapped with the side, so that the mirrored sheet still faces into
            // the cabin.
            const float across = side * (1 - 2 * u), height = std::lerp(1.0f, bus.outline.eave, v);
            // In the middle the post stands 0.025 proud of the lining. Its edges lie 0.01 behind
            // the lining, where they cannot be seen.
            return place(across, height, -LiningInset + 0.01f - Thick * (1 - across * across));
        };
        shape.Sheet(6, 12, sheet);
    };
    // On wants shares on the corner, so its length is measured at height 2, and the half width of
    // a post is divided by it.
    const float corner = glm::distance(
        On(Piece::Corner, 1, 0, 2).place, On(Piece::Corner, 1, 1, 2).place);
    for (const int side : BothSides) {
        // The first post bends round the edge of the windscreen: one half is placed on the nose,
        // the other on the corner.
        post(side, [&](float across, float height, float lift) {
            return across < 0
                       ? On(Piece::Nose, side, ScreenEdge + Half * across, height, lift).place
                       : On(Piece::Corner, side, Half * across / corner, height, lift).place;
        });
        // The second stands where corner and flank meet. z falls towards the back, hence the minus
        // on the flank.
        post(side, [&](float across, float height, float lift) {
            return across < 0
                       ? On(Piece::Corner, side, 1 + Half * across / corner, height, lift).place
                       : On(Piece::Flank, side, bus.doorBack - Half * across, height, lift).place;
        });
    }
}

void BusPanels::AddFrames(Shape& shape) const {
    for (const int side : BothSides) {
        for (const PaneRow& row : bus.noseGlass) {
            for (const Pane& pane : row)
                AddFrame(shape, Piece::Nose, side, pane);
        }
    }
    // Only the driver's side has a pane in its corner; the window of the door is set by AddDoor.
    for (const Pane& pane : bus.driverGlass)
        AddFrame(shape, Piece::Corner, 1, pane);
}

// Its profile comes in from the glass, is round, and ends on the lining.
void BusPanels::AddFrame(Shape& shape, Piece piece, int side, const Pane& pane) const {
    struct Step {
        float wider, lift;
    };
    // wider goes outwards from the edge of the hole, and lift goes into the cabin. Read in order,
    // the steps walk round the bulge of the rubber from the glass to the lining.
    constexpr Step Profile[] = {{0, -0.035f}, {0, -0.062f}, {0.01f, -0.072f}, {0.028f, -0.072f},
        {0.038f, -0.062f}, {0.038f, -0.04f}};
    // The reveal closes the thickness of the wall, from just outside the skin to behind the
    // rubber.
    constexpr Step Reveal[] = {{0.002f, 0.005f}, {0.002f, -0.06f}};
    constexpr int Along = 14, Up = 6;
    const float slim = piece == Piece::Corner ? 0.5f : 1;  // close to his eyes
    // How much u makes one metre, measured at height 2. A pane with 0.9 of u over 1.5 metres gives
    // 0.6. Widths in metres are multiplied by it before they are added to u.
    const float metre = 1 /
                        glm::distance(On(piece, side, pane.from, 2).place,
                            On(piece, side, pane.to, 2).place) *
                        std::abs(pane.to - pane.from);
    const float2 ends = HoleEnds(pane);
    // Above and below the pane the lining is open by a hair where the pane ends.
    shape.look = Padding;
    for (const float end : {ends.x, ends.y}) {
        if (end < 0) continue;
        const float out = end == ends.x ? -0.03f : 0.03f;
        // Side and direction each mirror the strip; the flip makes up for that, so it faces
        // inwards in all four cases.
        const bool flip = side * out < 0;
        shape.Sheet(1, 14, [&](float u, float v) {
            const float at = end + (flip ? u : 1 - u) * out * metre;
            return On(piece, side, at, std::lerp(1.0f, bus.outline.eave, v), -LiningInset - 0.004f)
                .place;
        });
    }
    // Gives one line round the hole: along the lower edge, up the far end, back along the upper
    // edge, and down again unless the pane runs on over the middle. Every step yields the same
    // number of points, which sweep needs to join them.
    const auto line = [&](const Step& step) {
        const float wider = step.wider * slim;
        const bool open = ends.x < 0;  // the other side carries it on
        const float from = open ? 0 : ends.x - wider * metre, to = ends.y + wider * metre;
        const auto edge = [&](float share, bool high) {
            // More lines near the ends, where the corners are round.
            const float u = std::lerp(
                from, to, open ? std::sin(share * Pi / 2) : 0.5f - 0.5f * std::cos(share * Pi));
            const float inset = pane.rim * HoleInset - wider +
                                CornerCut(
                                    pane, (open ? to - u : std::min(u - from, to - u)) / metre);
            return float2(u, high ? pane.high(u) - inset : pane.low(u) + inset);
        };
        std::vector<float2> points;
        for (int i = 0; i <= Along; ++i)
            points.push_back(edge(float(i) / Along, false));
        const float2 low = points.back(), high = edge(1, true);
        // Only the points in between are added, as both ends belong to the lower and upper edges.
        for (int i = 1; i < Up; ++i)
            points.push_back(glm::mix(low, high, float(i) / Up));
        for (int i = Along; i >= 0; --i)
            points.push_back(edge(float(i) / Along, true));
        // The index is that of the last point so far, 34 of 35. Six more lead back to the first
        // point, which is repeated, so the closed line has 41.
        if (!open) {
            for (int i = 1; i <= Up; ++i)
                points.push_back(
                    glm::mix(points[size_t(2 * Along + Up)], points.front(), float(i) / Up));
        }
        std::vector<float3> places;
        for (const float2 point : points)
            places.push_back(On(piece, side, point.x, point.y, step.lift).place);
        return places;
    };
    const auto sweep = [&](std::span<const Step> profile) {
        std::vector<std::vector<float3>> lines;
        for (const Step& step : profile)
            lines.push_back(line(step));
        const int columns = int(lines.front().size()) - 1, rows = int(lines.size()) - 1;
        shape.Sheet(columns, rows, [&](float u, float v) {
            // Running backwards on the other side keeps the sheet facing the same way after
            // mirroring.
            const float along = (side > 0 ? u : 1 - u) * float(columns), across = v * float(rows);
            // At the far end of the sheet the share is 1 and would name one column too many, so it
            // is held at the last.
            const int column = std::min(int(along), columns - 1),
                      row = std::min(int(across), rows - 1);
            const auto at = [&](int which) {
                const auto& places = lines[size_t(which)];
                return glm::mix(
                    places[size_t(column)], places[size_t(column) + 1], along - float(column));
            };
            return glm::mix(at(row), at(row + 1), across - float(row));
        });
    };
    shape.look = Padding;
    sweep(Reveal);
    shape.look = Rubber;
    sweep(Profile);
}

// Draws one piece of skin round its openings. No grid line is moved sideways: heights that fall
// into a hole are pressed to its edge, and the cells that become flat are left out.
void BusPanels::Cut(Shape& shape, const Pattern& pattern, float lift) const {
    const std::vector<PaneRow>& openings = pattern.openings;
    const auto lowest = [&](float u) { return pattern.arches ? ArchAt(u) : bus.outline.sill; };
    // One sheet below the lowest row of openings, one above each row. Their lines give way to the
    // edges.
    for (size_t i = 0; i <= openings.size(); i++) {
        const auto kept = [&](float u, float height) {
            const float low = i == 0 ? lowest(u) : HoleAt(openings[i - 1], u).high;
            const float high = i == openings.size() ? bus.outline.eave : HoleAt(openings[i], u).low;
            // With a hole from 1.0 to 2.0, a grid height of 1.2 becomes 1.0 in the lower sheet and
            // 2.0 in the upper one. The inner max is needed where an edge from above comes lower
            // than the one below, as clamp demands limits in order.
            return std::clamp(height, low, std::max(low, high));
        };
        const Shape::Surface surface = [&](float u, float height) {
            Spot spot = On(pattern.piece, pattern.side, u, kept(u, height), lift);
            if (lift < 0) spot.normal = -spot.normal;  // seen from inside
            return spot;
        };
        shape.Patch(pattern.columns, pattern.heights, surface, [&](float2 from, float2 to) {
            // True leaves a cell out. The two columns at an upright edge are only 2 * Edge apart,
            // and a cell between them would be a sliver spanning the jump from closed skin to
            // hole.
            if (to.x - from.x < 3 * Edge) return true;
            // A cell with no height on either side lies wholly on an edge.
            return kept(from.x, from.y) == kept(from.x, to.y) &&
                   kept(to.x, from.y) == kept(to.x, to.y);
        });
    }
}

namespace {

// From some way off, the seats behind tinted glass are little more than their colour.
void ShowSeats(Shape& shape, const BusPanels& panels, int side, const PaneRow& row) {
    constexpr float Wide = 0.3f, Low = 0.42f, Head = 0.98f, High = 1.16f, OffTheGlass = 0.012f;
    struct Strip {
        float low, high;
        Look look;
    };
    constexpr Strip Strips[] = {{Low, Head, {.colour = 0x3F1714, .roughness = 0.2f, .glow = 0.65f}},
        {Head, High, {.colour = 0x6A655A, .roughness = 0.2f, .glow = 0.42f}}};
    for (const Deck& deck : panels.Bus().decks) {
        if (deck.seats != Seats::Chairs) continue;
        for (float z = deck.front - 0.75f; z > deck.back; z -= SeatsApart) {
            // The window is looked up at the middle of the seat. Between two panes it has no
            // height, so the seat there is dropped by the test below.
            const Edges window = HoleAt(row, z);
            for (const Strip& strip : Strips) {
                // Strips are cut to the window: on a floor at 1.2 the lower one spans 1.62 to
                // 2.18, and a window that starts at 1.9 leaves 1.90 to 2.18.
                const float low = std::max(deck.floor + strip.low, window.low),
                            high = std::min(deck.floor + strip.high, window.high);
                if (high - low < 0.05f) continue;
                shape.look = strip.look;
                // The strips lie outside the glass, not behind it, because FillOpenings sets its
                // glass at a lift of 0.
                shape.Patch({z - Wide / 2, z + Wide / 2}, {low, high}, [&](float u, float height) {
                    return panels.On(Piece::Flank, side, u, height, OffTheGlass);
                });
            }
        }
    }
}

}  // namespace

void BusPanels::FillOpenings(Shape& shape, Detail detail) const {
    // By night the light of the cabin shows through the windows, but not through the windscreen.
    constexpr Look Dark{.colour = 0x0C1116, .roughness = 0.05f},
        Lit{.colour = 0xFFC27A, .roughness = 0.05f, .glow = 0.17f, .alpha = 0};
    for (const Pattern& pattern : Patterns(detail, detail)) {
        // The door is a part of its own and brings its own glass. Only from afar is its window
        // filled here.
        const bool door = pattern.piece == Piece::Corner && pattern.side < 0 &&
                          detail != Detail::Far;
        if (door) continue;
        for (const PaneRow& row : pattern.openings) {
            shape.look = pattern.piece == Piece::Flank ? Lit : Dark;
            const Shape::Surface surface = [&](float u, float share) {
                const Edges edges = HoleAt(row, u);
                return On(pattern.piece, pattern.side, u, std::lerp(edges.low, edges.high, share));
            };
            shape.Patch(pattern.columns, Steps(detail == Detail::Far ? 1 : 3), surface,
                [&](float2 from, float2 to) {
                    // The middle of the cell is tested, since its borders may lie right on the end
                    // of a pane, where the hole counts as closed.
                    const Edges edges = HoleAt(row, (from.x + to.x) / 2);
                    return to.x - from.x < 3 * Edge || edges.low == edges.high;
                });
            if (detail == Detail::Middle && pattern.piece == Piece::Flank)
                ShowSeats(shape, *this, pattern.side, row);
        }
    }
}

void BusPanels::CutRoof(Shape& shape, Detail detail) const {
    // The roof shares its lowest points with the walls, or the sky would show between them.
    std::vector<float> round;
    for (Piece piece : {Piece::Nose, Piece::Corner, Piece::Flank, Piece::Tail}) {
        for (float u : Columns(piece, detail)) {
            const float3 place = On(piece, 1, u, bus.outline.eave).place;
            // Nose and tail already count along the skin. Corner and flank do not, so their
            // columns are turned into places along the eave by way of z.
            round.push_back(piece == Piece::Nose || piece == Piece::Tail
                                ? u
                                : skin.AlongAt(place.z, bus.outline.eave));
        }
    }
    round = Sorted(std::move(round), 0.002f);
    const int rows = detail == Detail::Near ? 8 : detail == Detail::Middle ? 4 : 2;
    for (int side : BothSides) {
        shape.Patch(round, Steps(rows), [&](float along, float up) {
            // The tiny minimum keeps the sign of the side, which would be lost at 0.
            return skin.Roof(side * std::max(along, 1e-5f), 1 + up);
        });
    }
}

void BusPanels::Lay(Shape& shape, Piece piece, int side, float from, float to, const Line& low,
    const Line& high, float lift) const {
    // As many lines as it takes to follow the skin. Along the flank that is straight.
    const float width = glm::distance(
        On(piece, side, from, low(from)).place, On(piece, side, to, low(to)).place);
    // The taller end decides the number of lines, so a strip that narrows is still fine enough at
    // its high end.
    const float height = std::max(high(from) - low(from), high(to) - low(to));
    const auto lines = [](float length, float step) {
        // Rounded up: a strip 0.5 wide gets 4 pieces on the nose, but a single one along the
        // flank.
        return Steps(static_cast<int>(std::ceil(length / step)));
    };
    shape.Patch(lines(width, piece == Piece::Flank ? 0.6f : 0.13f), lines(height, 0.2f),
        [&](float u, float v) {
            const float at = std::lerp(from, to, u);
            return On(piece, side, at, std::lerp(low(at), high(at), v), lift);
        });
}

void BusPanels::LayBoth(Shape& shape, Piece piece, float from, float to, const Line& low,
    const Line& high, float lift) const {
    for (int side : BothSides)
        Lay(shape, piece, side, from, to, low, high, lift);
}

void BusPanels::LayRing(Shape& shape, Piece piece, int side, float u, float height, float inner,
    float outer, float lift) const {
    constexpr float Near = 0.01f;
    // On the curved nose a step of u is not a metre. A short stretch round the centre is measured,
    // so the ring comes out round: if 0.02 of u spans 0.03, a radius of 0.095 takes up 0.063 of u.
    const float metres = glm::distance(On(piece, side, u - Near, height).place,
                             On(piece, side, u + Near, height).place) /
                         (2 * Near);
    shape.Patch(Steps(16), {inner, outer}, [&](float turn, float radius) {
        const float angle = turn * 2 * Pi;
        return On(piece, side, u + radius * std::cos(angle) / metres,
            height + radius * std::sin(angle), lift);
    });
}

void BusPanels::SetGlass(Shape& shape) const {
    constexpr float Lift = 0.016f;
    // The glass of the door is missing from the calls below, because AddDoor sets it into a shape
    // that belongs to the door.
    const auto set = [&](Piece piece, int side, const std::vector<PaneRow>& rows) {
        for (const PaneRow& row : rows) {
            for (const Pane& pane : row)
                SetPane(shape, piece, side, pane, Lift);
        }
    };
    for (int side : BothSides) {
        set(Piece::Nose, side, bus.noseGlass);
        set(Piece::Flank, side, bus.sideGlass);
        set(Piece::Tail, side, bus.tailGlass);
    }
    set(Piece::Corner, 1, {bus.driverGlass});
}

// Lays a pane as two patches on one surface: the glass inside the rim, and the black rim round it.
// Both count in metres from the pane's first end and lower edge, so the rim is equally wide on all
// sides.
void BusPanels::SetPane(Shape& shape, Piece piece, int side, const Pane& pane, float lift) const {
    const auto edge = [&](float u, bool high) {
        return On(piece, side, u, high ? pane.high(u) : pane.low(u)).place;
    };
    const float middle = (pane.from + pane.to) / 2;
    // Two stretches by way of the middle follow a curved pane better than one straight across.
    const float length = glm::distance(edge(pane.from, true), edge(middle, true)) +
                         glm::distance(edge(middle, true), edge(pane.to, true));
    const float height = glm::distance(edge(middle, false), edge(middle, true));

    // Windscreen and rear window run on over the middle: no rim there.
    const bool startsInMiddle = piece == Piece::Nose, endsInMiddle = piece == Piece::Tail;
    const float firstRim = startsInMiddle ? 0 : pane.rim, lastRim = endsInMiddle ? 0 : pane.rim;

    const Shape::Surface surface = [&](float u, float v) {
        const float at = std::lerp(pane.from, pane.to, u / length);
        // An end in the middle of the bus counts as a full length away, so no corner is rounded
        // there.
        const float toEnd = std::min(
            startsInMiddle ? length : u, endsInMiddle ? length : length - u);
        const float cut = CornerCut(pane, std::max(toEnd, 0.0f));
        return On(
            piece, side, at, std::lerp(pane.low(at) + cut, pane.high(at) - cut, v / height), lift);
    };

    std::vector<float> us = Between(firstRim, length - lastRim, 0.25f);
    std::vector<float> vs = Between(pane.rim, height - pane.rim, 0.22f);
    shape.look = {.colour = 0x10161C, .roughness = 0.04f, .alpha = pane.opacity};
    shape.Patch(us, vs, surface);

    // The rim needs columns where its corners curve, and at the very ends, which the glass left
    // out.
    for (float share : {0.0f, 0.3f, 1.0f}) {
        if (!startsInMiddle) us.push_back(share * pane.corner);
        if (!endsInMiddle) us.push_back(length - share * pane.corner);
    }
    vs.insert(vs.end(), {0.0f, height});
    shape.look = {.colour = 0x07080A, .roughness = 0.06f};
    shape.Patch(Sorted(us), Sorted(vs), surface, [&](float2 from, float2 to) {
        // The cells are those of the glass plus the border. One whose middle lies within the rim's
        // inner edge is already glass and is skipped: with a rim of 0.07, a cell centred at 0.035
        // stays.
        const float2 at = (from + to) / 2.0f;
        return at.x > firstRim && at.x < length - lastRim && at.y > pane.rim &&
               at.y < height - pane.rim;
    });
}
