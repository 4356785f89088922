/*
 * Sizes and places the children of rows, columns and grids. Now walks the tree from its owner
 * twice, first for widths and then for heights; at each object the box is fitted to its content,
 * its layout places the children, and the walk goes on into them. Sizes are asked for upwards,
 * through WishOf, OwnWish and Children, which call each other for nested layouts, and given out
 * downwards through Place and PlaceChild. An Axis holds the settings for one direction, so the
 * same code serves both.
 */
#include "engine/canvas/Layout.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/ScrollView.h"

namespace {

float SizeOf(const Box& box, int index) {
    return index == 0 ? box.Width() : box.Height();
}

bool Fits(const CanvasParts& parts, int index) {
    return parts.fit && (index == 0 ? parts.fit->width : parts.fit->height);
}

}  // namespace

void Layout::Now() {
    Arrange(Owner());
}

// Widths come first, all the way down, since the height of a text depends on its width.
void Layout::Arrange(const Object& object) {
    Arrange(object, 0);
    Arrange(object, 1);
}

void Layout::Arrange(const Object& object, int index) {
    const CanvasParts parts(object);
    // The box is fitted before Place, which shares out its size.
    if (parts.box && Fits(parts, index)) {
        float2 size = parts.box->Size();
        size[index] = WishOf(parts, index).preferred;
        parts.box->SetSize(size);
    }
    if (parts.box && parts.layout) parts.layout->Place(index);
    for (const Object* child : object.Children()) {
        if (child->Active()) Arrange(*child, index);
    }
    // Only after the heights, when the content has its final size in both directions.
    if (parts.scroll && index == 1) parts.scroll->Settle();
}

// ---- What things ask for ----

Layout::Wish Layout::WishOf(const CanvasParts& parts, int index) {
    // Below 0 means not stated. The element speaks first, and only its gaps are filled from the
    // layout or, without one, from the graphic. Flexible comes from the element alone.
    Wish wish{-1, -1, -1};
    if (const LayoutElement* element = parts.element) {
        const float2 &least = element->least, &preferred = element->preferred,
                     &flexible = element->flexible;
        wish = {least[index], preferred[index], flexible[index]};
    }
    if (wish.least < 0 || wish.preferred < 0) {
        Wish own;
        if (parts.layout)
            own = parts.layout->OwnWish(index);
        else if (parts.graphic && index == 0)
            own.preferred = parts.graphic->PreferredWidth();
        else if (parts.graphic)
            own.preferred = parts.graphic->PreferredHeight(parts.box->Width());
        if (wish.least < 0) wish.least = own.least;
        if (wish.preferred < 0) wish.preferred = own.preferred;
    }
    // Preferred is never below least: a least of 50 on a text that wants 30 gives 50.
    return {wish.least, std::max(wish.preferred, wish.least), std::max(wish.flexible, 0.0f)};
}

Layout::Wish Layout::OwnWish(int index) const {
    const Axis axis = AxisOf(index);
    const std::vector<Child> children = Children(axis);
    const Wish together = kind == Kind::Grid ? GridSize(axis, children.size())
                                             : Together(children, axis);
    const float margins = axis.before + axis.after;
    return {together.least + margins, together.preferred + margins};
}

Layout::Wish Layout::Together(const std::vector<Child>& children, const Axis& axis) {
    Wish all;
    for (const auto& [box, wish] : children) {
        // Along the axis sizes add up; across it the largest child decides.
        all.least = axis.along ? all.least + wish.least : std::max(all.least, wish.least);
        all.preferred = axis.along ? all.preferred + wish.preferred
                                   : std::max(all.preferred, wish.preferred);
        all.flexible += wish.flexible;
    }
    // Three children with a gap of 8 need 16. The test for empty matters, as size() - 1 is
    // unsigned and would wrap round.
    const float gaps = axis.along && !children.empty() ? axis.gap * (children.size() - 1) : 0;
    return {all.least + gaps, all.preferred + gaps, all.flexible};
}

Layout::Axis Layout::AxisOf(int index) const {
    const Padding& around = padding;
    const float2 &gaps = spacing, &leaning = align, &cells = cell;
    if (index == 0) {
        return {0, kind == Kind::Row, setsWidth, stretchesWidth, around.left, around.right, gaps.x,
            leaning.x, cells.x};
    }
    // Heights count from the top, while `align` counts from the bottom, hence 1 - y: an align of 1
    // gives a lean of 0, at the top.
    return {1, kind == Kind::Column, setsHeight, stretchesHeight, around.top, around.bottom, gaps.y,
        1 - leaning.y, cells.y};
}

std::vector<Layout::Child> Layout::Children(const Axis& axis) const {
    std::vector<Child> children;
    for (const Object* object : Owner().Children()) {
        if (!object->Active()) continue;
        const CanvasParts parts(*object);
        if (!parts.box || (parts.element && parts.element->leftOut)) continue;

        Wish wish;
        // A child that fits its own content is asked for its wish even when this layout does not
        // set sizes, because parents are placed first and its present size may be out of date.
        if (axis.sets || Fits(parts, axis.index))
            wish = WishOf(parts, axis.index);
        else
            wish.preferred = SizeOf(*parts.box, axis.index);
        // With least equal to preferred, a child whose size is not ours to set is not shrunk
        // either.
        if (!axis.sets) wish.least = wish.preferred;
        // Children share the spare room equally unless an element asks for more than 1.
        if (axis.stretches) wish.flexible = std::max(wish.flexible, 1.0f);
        children.push_back({parts.box, wish});
    }
    return children;
}

Layout::Wish Layout::GridSize(const Axis& axis, size_t cells) const {
    const size_t width = std::min(Columns(), cells);
    // Rounded up: 7 cells in 3 columns make 3 rows.
    const size_t lines = axis.index == 0 ? width : (cells + width - 1) / std::max<size_t>(width, 1);
    // One gap fewer than lines: 3 rows of 50 with gaps of 10 take 170.
    const float size = std::max(lines * (axis.cell + axis.gap) - axis.gap, 0.0f);
    return {size, size};
}

size_t Layout::Columns() const {
    if (columns > 0) return static_cast<size_t>(columns);
    const Axis axis = AxisOf(0);
    // One gap is added because the last column has none after it: a width of 320 holds three cells
    // of 100 with gaps of 10, as 330 / 110 = 3.
    const float room = Get<Box>()->Width() - axis.before - axis.after + axis.gap;
    return static_cast<size_t>(std::max(room / (axis.cell + axis.gap), 1.0f));
}

// ---- Placing ----

void Layout::Place(int index) const {
    const Axis axis = AxisOf(index);
    const std::vector<Child> children = Children(axis);
    const float room = SizeOf(*Get<Box>(), index) - axis.before - axis.after;
    if (kind == Kind::Grid) return PlaceGrid(axis, children, room);

    const Wish together = Together(children, axis);
    const float left = std::max(room - together.preferred, 0.0f);
    const float spare = together.preferred - together.least;
    // How far children go from preferred towards least. With 300 preferred, 200 least and room for
    // 250 it is 0.5, and each gives up half of its own slack. Below 200 it stays at 1 and the
    // children run over the edge.
    const float shrink = spare > 0 ? Clamp01((together.preferred - room) / spare) : 0;
    // Flexible children use up the spare room, so there is nothing left to lean with.
    float from = axis.before + (together.flexible > 0 ? 0 : left * axis.lean);
    for (const Child& child : children) {
        const Wish& wish = child.wish;
        if (!axis.along) {
            PlaceChild(child, axis, axis.before, std::max(room, wish.least));
            continue;
        }
        float size = wish.preferred - shrink * (wish.preferred - wish.least);
        // With 90 to spare, flexible values of 1 and 2 get 30 and 60. When children shrink, `left`
        // is 0 and this adds nothing.
        if (wish.flexible > 0) size += left * wish.flexible / together.flexible;
        PlaceChild(child, axis, from, size);
        from += size + axis.gap;
    }
}

void Layout::PlaceGrid(const Axis& axis, const std::vector<Child>& children, float room) const {
    const size_t width = Columns();
    const float first = axis.before +
                        (room - GridSize(axis, children.size()).preferred) * axis.lean;
    for (size_t i = 0; i < children.size(); ++i) {
        // In 3 columns the cell at index 5 gets column 2 in the first pass and row 1 in the
        // second.
        const size_t line = axis.index == 0 ? i % width : i / width;
        // The child's own wish gives way to the cell's size, so that is the size it gets.
        const Child cell{children[i].box, {axis.cell, axis.cell}};
        PlaceChild(cell, axis, first + line * (axis.cell + axis.gap), axis.cell);
    }
}

// `from` counts from the parent's left or upper edge.
void Layout::PlaceChild(const Child& child, const Axis& axis, float from, float room) {
    // A flexible child whose size is not set keeps its length and leans within its share of the
    // room instead.
    const bool fills = axis.sets && child.wish.flexible > 0;
    const float length = fills ? room : std::min(room, child.wish.preferred);
    from += (room - length) * axis.lean;

    Box& box = *child.box;
    const int i = axis.index;
    float2 low = box.AnchorMin(), high = box.AnchorMax(), size = box.Size(), pos = box.Pos();
    // Pins this axis to the left or upper edge, from which `from` counts; the other axis keeps its
    // values for its own pass.
    low[i] = high[i] = i == 0 ? 0 : 1;
    size[i] = length;
    // With `from` 10, a length of 40 and a pivot in the middle, x becomes 30 and y becomes -30,
    // since y runs upwards.
    pos[i] = i == 0 ? from + length * box.Pivot().x : -from - length * (1 - box.Pivot().y);
    box.SetAnchors(low, high);
    box.SetSize(size);
    box.SetPos(pos);
}
