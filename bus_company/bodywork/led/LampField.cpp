/*
 * Paints lamps into a picture, and lays the 16 frames of a film side by side in one such picture.
 * Draw asks a Look for every lamp of every frame; AreaOf then finds a frame again. Both take their
 * layout from InARow and Lines, so they agree only while columns and rows stay the same.
 */
#include "bus_company/bodywork/led/LampField.h"


LampField::LampField(int columns, int rows, int texels)
    : rows(rows), texels(texels), picture(PictureData::Filled(columns * texels, rows * texels)) {}

// Column and row are not checked here; they must lie inside the field.
void LampField::Set(int column, int row, Colour colour) {
    constexpr float Ground = 0.008f, Border = 0.55f;
    const auto byte = [](float ground, float lamp, float share) {
        return uint32_t(std::lround(Clamp01(ground + (lamp - ground) * share) * 255));
    };
    const auto isEdge = [this](int at) { return at == 0 || at == texels - 1; };
    for (int y = 0; y < texels; ++y) {
        for (int x = 0; x < texels; ++x) {
            // Corners keep the ground colour and edges are dimmed, which makes a square look
            // round. With 3 texels only the middle one has the full colour.
            const float share = isEdge(x) && isEdge(y) ? 0 : isEdge(x) || isEdge(y) ? Border : 1;
            picture.At(column * texels + x, (rows - 1 - row) * texels + y) =
                byte(Ground, colour.r, share) | byte(Ground, colour.g, share) << 8 |
                byte(Ground, colour.b, share) << 16 | 0xFFu << 24;
        }
    }
}

int LampFilm::InARow() const {
    // With 160 columns and 3 texels, 4096 / 480 gives 8 frames in a row, and so two lines.
    return std::clamp(LampField::MostWidth / (columns * LampField::Texels(rows)), 1, Frames);
}

PictureData LampFilm::Draw(const Look& look) const {
    LampField field(columns * InARow(), rows * Lines(), LampField::Texels(rows));
    for (int frame = 0; frame < Frames; ++frame) {
        const int left = frame % InARow() * columns, top = frame / InARow() * rows;
        for (int row = 0; row < rows; ++row) {
            for (int column = 0; column < columns; ++column)
                field.Set(left + column, top + row,
                    look(frame, (float(column) + 0.5f) / float(columns),
                        (float(row) + 0.5f) / float(rows)));
        }
    }
    return field.Take();
}

float4 LampFilm::AreaOf(int frame) const {
    const float2 size{1 / float(InARow()), 1 / float(Lines())};
    // Lines are filled from the top, but the area counts from below: with 8 in a row and two
    // lines, frame 0 has y = 0.5 and frame 9 has y = 0.
    return {float(frame % InARow()) * size.x, 1 - float(frame / InARow() + 1) * size.y, size};
}
