#include "content/town/houses/Wares.h"

namespace {

constexpr uint32_t Own = Piece::Own, Pale = Piece::Pale, Deep = Piece::Deep;
using palette::Chrome, palette::Cream, palette::Dark, palette::Gold, palette::Green,
    palette::Orange, palette::Red, palette::Steel, palette::Teal, palette::Wood;

constexpr uint32_t Blue = 0x3F78B5, Sky = 0x6FB7D6, Pink = 0xD65A8A, White = 0xE9E6DC,
                   Brown = 0x8A5A3C, Kraft = 0xB98E5A, Leaf = 0x6B9A3A;

const Ware Carton{0.31f, 0.2f, {{0, 0, 1, 1}, {0.1f, 0.3f, 0.9f, 0.66f, Pale}}, 2};
const Ware Tin{0.13f, 0.16f, {{0, 0, 1, 1}, {0, 0.3f, 1, 0.72f, Pale}}, 2};
const Ware Bottle{0.12f, 0.33f,
    {{0, 0, 1, 0.66f}, {0, 0.66f, 1, 0.8f, Own, 0.32f}, {0.34f, 0.8f, 0.66f, 1, Deep},
        {0, 0.18f, 1, 0.5f, Pale}}};
const Ware Packet{0.22f, 0.29f, {{0, 0, 1, 1, Own, 0.04f}, {0.2f, 0.25f, 0.8f, 0.68f, Pale, 0.1f}}};
const Ware Crackers{0.32f, 0.38f, {{0, 0, 1, 1}, {0.16f, 0.16f, 0.84f, 0.74f, 0xF0D9A8}}};
const Ware Sachets{0.17f, 0.55f,
    {{0, 0, 1, 1}, {0.1f, 0.06f, 0.9f, 0.2f, Pale}, {0.1f, 0.31f, 0.9f, 0.45f, Pale},
        {0.1f, 0.56f, 0.9f, 0.7f, Pale}, {0.1f, 0.81f, 0.9f, 0.95f, Pale}},
    1, 0.3f};
const Ware Sack{0.5f, 0.6f, {{0, 0, 1, 1, 0xDDD2B6, 0.09f}, {0.24f, 0.28f, 0.76f, 0.7f, Own}}};
const Ware Gallon{0.34f, 0.5f,
    {{0, 0, 1, 0.78f, 0x5AA6CE}, {0, 0.78f, 1, 0.92f, 0x7FC0DF, 0.34f},
        {0.38f, 0.92f, 0.62f, 1, Blue}, {0, 0.36f, 1, 0.42f, 0x3D86AF}}};

const Ware Shirt{0.5f, 0.7f,
    {{0.2f, 0, 0.8f, 0.95f}, {0, 0.5f, 1, 0.94f, Deep, 0.2f}, {0.22f, 0, 0.78f, 0.95f},
        {0.4f, 0.84f, 0.6f, 0.96f, White}},
    1, 0.06f};
const Ware Dress{0.54f, 1.1f,
    {{0, 0, 1, 0.6f, Own, 0.29f}, {0.26f, 0.58f, 0.74f, 0.97f}, {0.28f, 0.55f, 0.72f, 0.61f, Pale}},
    1, 0.1f};
// On a stand, as if somebody wore it.
const Ware Dressed{0.56f, 1.5f,
    {{0.04f, 0.32f, 0.96f, 0.66f, Own, 0.25f}, {0.27f, 0.64f, 0.73f, 0.86f, Pale, -0.04f},
        {0.23f, 0.86f, 0.77f, 0.93f, Pale, 0.14f}, {0.46f, 0, 0.54f, 0.32f, Chrome},
        {0.25f, 0, 0.75f, 0.02f, Chrome}, {0.42f, 0.92f, 0.58f, 1, 0xD9B494, 0.02f},
        {0.29f, 0.63f, 0.71f, 0.67f, Deep}},
    1, 0.4f};
const Ware Folded{
    0.36f, 0.3f, {{0, 0, 1, 1}, {0, 0.25f, 1, 0.5f, Pale}, {0, 0.75f, 1, 1, Deep}}, 1, 0.08f};
const Ware Roll{0.15f, 0.95f, {{0, 0, 1, 1}, {0.2f, 0, 0.45f, 1, Pale}}};
const Ware Cloth{0.7f, 0.8f,
    {{0, 0, 1, 1}, {0, 0.1f, 1, 0.15f, Gold}, {0.12f, 0.24f, 0.36f, 0.8f, Pale, 0.08f},
        {0.64f, 0.24f, 0.88f, 0.8f, Pale, 0.08f}},
    1, 0.06f};

const Ware Shoe{0.3f, 0.17f,
    {{0, 0.16f, 1, 0.6f, Own, 0.08f}, {0, 0, 1, 0.18f, White}, {0.08f, 0.56f, 0.5f, 1, Own, 0.04f}},
    1, 0.16f};
const Ware ShoeBox{0.33f, 0.13f,
    {{0, 0, 1, 0.78f}, {0, 0.78f, 1, 0.96f, Deep}, {0.3f, 0.2f, 0.7f, 0.6f, White}}, 4};

const Ware Hammer{0.2f, 0.46f, {{0.4f, 0, 0.6f, 0.84f, Wood}, {0, 0.78f, 1, 1, 0x6B7278}}, 1, 0.3f};
const Ware Saw{
    0.2f, 0.6f, {{0.08f, 0, 0.92f, 0.72f, Chrome, -0.1f}, {0.1f, 0.72f, 0.9f, 1}}, 1, 0.3f};
const Ware Coil{0.36f, 0.36f,
    {{0, 0.5f, 1, 1, Own, 0.26f}, {0.26f, 0, 0.74f, 0.5f, Own, -0.26f},
        {0.33f, 0.32f, 0.67f, 0.68f, Dark}},
    1, 0.1f};
const Ware Bin{0.26f, 0.2f,
    {{0, 0, 1, 0.66f}, {0.08f, 0.66f, 0.92f, 0.88f, 0x8E969A, 0.1f},
        {0.34f, 0.2f, 0.66f, 0.44f, White}}};
const Ware Pipe{0.1f, 0.95f, {{0, 0, 1, 1, 0x9FA7AA}, {0.2f, 0, 0.45f, 1, White}}};
const Ware PaintTin{
    0.25f, 0.28f, {{0, 0, 1, 0.9f}, {0, 0.9f, 1, 1, Chrome}, {0.2f, 0.24f, 0.8f, 0.66f, White}}, 2};
const Ware Bucket{0.38f, 0.42f,
    {{0, 0, 1, 0.92f, White, -0.05f}, {0, 0.2f, 1, 0.66f}, {-0.04f, 0.92f, 1.04f, 1}}, 1, 0.06f};
const Ware Chart{0.9f, 0.62f,
    {{0, 0, 1, 1, White}, {0.05f, 0.08f, 0.2f, 0.92f, Red}, {0.2f, 0.08f, 0.35f, 0.92f, Orange},
        {0.35f, 0.08f, 0.5f, 0.92f, Gold}, {0.5f, 0.08f, 0.65f, 0.92f, Leaf},
        {0.65f, 0.08f, 0.8f, 0.92f, Sky}, {0.8f, 0.08f, 0.95f, 0.92f, 0x7A4A8A}},
    1, 0.1f};

const Ware Shade{0.36f, 0.34f,
    {{0, 0, 1, 0.8f, 0xFFD08A, 0.24f, 0.8f}, {0.46f, 0.8f, 0.54f, 1, Steel}}, 1, 0.5f};
const Ware Fan{0.46f, 1.1f,
    {{0.04f, 0.82f, 0.96f, 1, 0xC3CCD0, 0.26f}, {0.04f, 0.64f, 0.96f, 0.82f, 0xC3CCD0},
        {0.3f, 0.58f, 0.7f, 0.64f, 0xC3CCD0, -0.26f}, {0.4f, 0.7f, 0.6f, 0.84f},
        {0.46f, 0.04f, 0.54f, 0.58f, White}, {0.15f, 0, 0.85f, 0.05f}},
    1, 0.25f};
const Ware Bulbs{0.14f, 0.18f, {{0, 0, 1, 1}, {0.25f, 0.3f, 0.75f, 0.8f, 0xFFE9B8, 0.1f, 0.3f}}, 2};

const Ware Phone{
    0.15f, 0.24f, {{0, 0, 1, 1, 0x16191E}, {0.08f, 0.09f, 0.92f, 0.91f, Pale, 0, 0.4f}}, 1, 0.5f};
const Ware Case{0.13f, 0.22f, {{0, 0, 1, 1}, {0.2f, 0.1f, 0.8f, 0.66f, White}}, 1, 0.25f};
const Ware PhonePoster{0.95f, 0.9f,
    {{0, 0, 1, 1, Own, 0, 0.3f}, {0.3f, 0.1f, 0.7f, 0.9f, 0x16191E},
        {0.33f, 0.15f, 0.67f, 0.85f, Pale, 0, 0.5f}},
    1, 0.06f};
const Ware PhoneCounter{0.99f, 0.95f,
    {{0, 0, 1, 1, White}, {0.03f, 0.55f, 0.97f, 0.93f, 0xBCD9E6, 0, 0.35f}, {0, 0.1f, 1, 0.42f},
        {0.1f, 0.6f, 0.16f, 0.84f, 0x16191E}, {0.26f, 0.6f, 0.32f, 0.84f, 0x16191E},
        {0.42f, 0.6f, 0.48f, 0.84f, 0x16191E}, {0.58f, 0.6f, 0.64f, 0.84f, 0x16191E},
        {0.74f, 0.6f, 0.8f, 0.84f, 0x16191E}}};

const Ware Television{1.05f, 0.62f,
    {{0, 0.06f, 1, 1, 0x14161A}, {0.025f, 0.12f, 0.975f, 0.95f, Own, 0, 0.5f},
        {0.025f, 0.12f, 0.975f, 0.4f, Deep, 0, 0.4f}, {0.35f, 0, 0.65f, 0.06f, Steel}},
    1, 0.08f};
const Ware Fridge{0.5f, 1.0f,
    {{0, 0, 1, 1, 0xCED4D6}, {0, 0.66f, 1, 0.675f, Steel}, {0.08f, 0.36f, 0.13f, 0.62f, Steel},
        {0.08f, 0.72f, 0.13f, 0.86f, Steel}},
    1, 0.12f};
const Ware Cooker{0.32f, 0.28f,
    {{0, 0, 1, 0.74f, White, 0.04f}, {0.04f, 0.74f, 0.96f, 1, Own, 0.2f},
        {0.35f, 0.2f, 0.65f, 0.45f, Steel}},
    1, 0.15f};

const Ware Cake{0.36f, 0.26f,
    {{0.08f, 0.1f, 0.92f, 0.86f}, {0, 0, 1, 0.1f, White}, {0.08f, 0.6f, 0.92f, 0.88f, Pale},
        {0.44f, 0.88f, 0.56f, 1, Red}},
    1, 0.14f};
const Ware Bread{0.3f, 0.15f,
    {{0, 0, 1, 1, 0xC98A45, 0.14f}, {0.12f, 0.55f, 0.88f, 0.94f, 0xE3B272, 0.1f}}, 1, 0.06f};
const Ware Tiers{0.62f, 0.66f,
    {{0, 0, 1, 0.36f}, {0.17f, 0.36f, 0.83f, 0.7f}, {0.32f, 0.7f, 0.68f, 1},
        {0, 0.28f, 1, 0.38f, White}, {0.17f, 0.62f, 0.83f, 0.72f, White},
        {0.32f, 0.92f, 0.68f, 1, White}},
    1, 0.3f};
const Ware CakeCounter{0.99f, 0.95f,
    {{0, 0, 1, 1, 0x8A5A3C}, {0.03f, 0.42f, 0.97f, 0.94f, 0xFFE2AE, 0, 0.4f},
        {0.1f, 0.45f, 0.3f, 0.62f, 0xC98A45, 0.03f}, {0.4f, 0.45f, 0.6f, 0.66f, Pink, 0.02f},
        {0.7f, 0.45f, 0.9f, 0.62f, 0x6B3F24, 0.03f}}};

const Ware Plates{0.36f, 0.24f,
    {{0, 0, 1, 0.4f, White, -0.03f}, {0.08f, 0.4f, 0.92f, 0.9f, Own, 0.16f}}, 1, 0.08f};
const Ware Jar{0.26f, 0.36f,
    {{0, 0, 1, 0.8f}, {0, 0.8f, 1, 1, Red}, {0.12f, 0.1f, 0.32f, 0.72f, Pale}}, 1, 0.12f};
const Ware Menu{1.2f, 0.62f,
    {{0, 0, 1, 1, Own, 0, 0.2f}, {0.06f, 0.62f, 0.6f, 0.84f, White},
        {0.06f, 0.4f, 0.5f, 0.48f, White}, {0.06f, 0.22f, 0.54f, 0.3f, White},
        {0.66f, 0.2f, 0.94f, 0.36f, White, -0.04f}, {0.69f, 0.36f, 0.91f, 0.66f, Gold, 0.08f}},
    1, 0.1f};
const Ware MealCounter{
    1.4f, 0.9f, {{0, 0, 1, 1, White}, {0, 0.9f, 1, 1, Wood}, {0, 0.1f, 1, 0.34f}}};

const Ware Remedy{0.2f, 0.14f, {{0, 0, 1, 1, White}, {0, 0.2f, 0.45f, 0.8f}}, 2};
const Ware Syrup{0.1f, 0.2f,
    {{0, 0, 1, 0.78f, 0x7A4626}, {0.3f, 0.78f, 0.7f, 1, White}, {0, 0.16f, 1, 0.56f, White}}, 1,
    0.1f};
const Ware RemedyCounter{0.99f, 0.95f,
    {{0, 0, 1, 1, White}, {0.03f, 0.5f, 0.97f, 0.92f, 0xCDE8DC, 0, 0.3f},
        {0, 0.14f, 1, 0.34f, 0x1E7A4C}}};

const Ware Necklace{0.42f, 0.46f,
    {{0, 0, 1, 1, 0x2A0C12, 0.2f}, {0.22f, 0.34f, 0.78f, 0.92f, 0xF0C04A, -0.0f},
        {0.28f, 0.44f, 0.72f, 1, 0x2A0C12}, {0.42f, 0.2f, 0.58f, 0.38f, 0xF0C04A}},
    1, 0.2f};
const Ware Rings{0.4f, 0.2f,
    {{0, 0, 1, 1, 0x5E1019}, {0.08f, 0.2f, 0.92f, 0.36f, 0xE0A83A, 0, 0.2f},
        {0.08f, 0.6f, 0.92f, 0.76f, 0xE0A83A, 0, 0.2f}},
    1, 0.06f};
const Ware GoldCounter{0.99f, 0.95f,
    {{0, 0, 1, 1, 0x8E1B22}, {0.03f, 0.5f, 0.97f, 0.92f, 0xFFE0A0, 0, 0.45f},
        {0, 0.4f, 1, 0.44f, Gold}, {0.08f, 0.56f, 0.92f, 0.64f, 0xC98A20},
        {0.08f, 0.74f, 0.92f, 0.8f, 0xC98A20}}};

const Ware Frames{
    0.24f, 0.1f, {{0, 0, 0.43f, 1}, {0.57f, 0, 1, 1}, {0.43f, 0.6f, 0.57f, 0.8f}}, 1, 0.35f};
const Ware EyeChart{0.6f, 0.8f,
    {{0, 0, 1, 1, White, 0, 0.3f}, {0.38f, 0.74f, 0.62f, 0.92f, Dark},
        {0.26f, 0.54f, 0.74f, 0.66f, Dark}, {0.2f, 0.37f, 0.8f, 0.45f, Dark},
        {0.16f, 0.23f, 0.84f, 0.28f, Dark}},
    1, 0.5f};

const Ware Ream{0.32f, 0.07f, {{0, 0, 1, 0.9f, White}, {0.3f, 0, 0.7f, 0.9f}}, 4, 0.04f};
const Ware Folder{0.08f, 0.33f, {{0, 0, 1, 1}, {0.2f, 0.5f, 0.8f, 0.8f, White}}};
const Ware Copier{0.95f, 1.05f,
    {{0, 0, 1, 0.84f, 0xC9CBC8}, {0, 0.86f, 1, 1, 0x4A5056, 0.03f},
        {0.06f, 0.56f, 0.94f, 0.62f, Steel}, {0.06f, 0.3f, 0.94f, 0.33f, 0x8E969A},
        {0.66f, 0.68f, 0.94f, 0.78f, Sky, 0, 0.4f}},
    1, 0.25f};

const Ware Mirror{0.9f, 1.0f,
    {{0, 0, 1, 1, 0xFFEBC8, 0, 0.4f}, {0.07f, 0.06f, 0.93f, 0.94f, 0x7F97A3},
        {0.2f, 0.06f, 0.5f, 0.94f, 0x9DB4C0, -0.08f}},
    1, 0.3f};
const Ware Chair{0.64f, 1.15f,
    {{0.06f, 0.45f, 0.94f, 1, Own, 0.06f}, {0, 0.34f, 1, 0.47f, Deep},
        {0.42f, 0.06f, 0.58f, 0.34f, Chrome}, {0.2f, 0, 0.8f, 0.06f, Chrome}},
    1, 0.7f};

const Ware Washer{0.64f, 0.86f,
    {{0, 0, 1, 1, 0xDDE1E2}, {0.2f, 0.42f, 0.8f, 0.66f, 0x2A3A48, 0.14f},
        {0.34f, 0.18f, 0.66f, 0.42f, 0x2A3A48, -0.14f}, {0.06f, 0.82f, 0.94f, 0.94f, 0x7F97A3}},
    1, 0.05f};

// In the order of the trades.
const Stock Stocks[] = {
    {0x4A3A2A, 0xBFA77C, {Red, Gold, Green, Blue, Orange, 0xE3D7B8, Brown, Teal},
        {Sack, Sack, Gallon}, {Carton, Tin, Bottle, Packet, Bottle, Carton},
        {Sachets, Sachets, Crackers}},
    {0x4B4038, 0xA98B62, {0x2E6FA8, Red, White, Leaf, 0x2C3138, Pink, Gold, Teal}, {Dressed},
        {Folded}, {Shirt}},
    {0x46352C, 0x9A7650, {0xB3262D, 0x1F6F78, Gold, 0x7A4A8A, 0x2E6FA8, Pink, 0x6B3F24}, {Roll},
        {Folded}, {Cloth}},
    {0x3A4048, 0xD9D5C8, {0x2C3138, Brown, Red, White, 0x3F78B5, 0x8E969A}, {ShoeBox}, {Shoe},
        {Shoe}},
    {0x5A4A38, 0xA98B62, {Red, 0x3F78B5, Gold, Green, Orange}, {Bucket, Pipe, Bucket},
        {Bin, Bin, PaintTin}, {Hammer, Saw, Coil}},
    {0x434A50, 0xB9BDC0, {Red, Orange, Gold, Leaf, Teal, Blue, 0x7A4A8A, Pink}, {Bucket},
        {PaintTin}, {Chart}},
    {0x3B4148, 0xB9BDC0, {Gold, Red, Blue, White, Green}, {Fan}, {Bulbs, Coil, Bin}, {Shade}},
    {0x2A3442, 0xD5DBE0, {0x2E6FD0, Red, Leaf, Orange, 0x7A4AB0}, {PhoneCounter},
        {Phone, Case, Case}, {PhonePoster}},
    {0x363D45, 0xB9BDC0, {0x4AA3C7, 0x5DA34E, 0xD8852A, 0x3F78B5}, {Fridge, Washer}, {Cooker},
        {Television}},
    {0x6A4630, 0xE3CDA4, {Pink, 0x6B3F24, 0xF0D9A8, 0x9BCB8E, 0xC98A45}, {CakeCounter},
        {Cake, Bread, Cake}, {Tiers, Cake}},
    {0x5A4030, 0xC9A878, {0xB5552A, 0xC98A45, 0x6B9A3A, 0x8A3A22, Gold}, {MealCounter},
        {Plates, Jar, Plates}, {Menu}},
    {0x4F3A28, 0xC9A878, {Red, Gold, 0x7FA23E, Orange, 0xC98A45, Blue}, {Jar, Jar, Crackers},
        {Packet, Tin}, {Sachets}},
    {0x5E7A70, 0xE6EAE4, {0x1E7A4C, 0x3F78B5, Red, Orange}, {RemedyCounter},
        {Remedy, Syrup, Remedy}, {Remedy}},
    {0x5E1019, 0xE0A83A, {Gold}, {GoldCounter}, {Rings}, {Necklace}},
    {0x7F97A3, 0xF0EEE6, {0x1B1D22, Brown, 0x2E4A7A, Red}, {PhoneCounter}, {Frames}, {EyeChart}},
    {0x4A4E50, 0xC9C2AE, {Blue, Red, Leaf, Gold, Kraft}, {Copier}, {Folder, Ream, Ream}, {Carton}},
    {0x7A5A66, 0xE6DFD6, {Red, 0x2C3138, Pink}, {Chair}, {Syrup, Bottle}, {Mirror}},
    {0x5A7686, 0xE6EAE8, {Sky, Pink, White, Leaf}, {Washer}, {Folded}, {Folded}},
};
static_assert(std::ssize(Stocks) == int(Trade::Laundry) + 1);

}  // namespace

const Stock& StockOf(Trade trade) {
    return Stocks[int(trade)];
}
