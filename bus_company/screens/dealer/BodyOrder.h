#pragma once

#include "bus_company/shell/Overlay.h"

struct ChassisDef;
struct CoachbuilderDef;
struct LayoutDef;
struct OptionDef;

// The dialog in which a coachbuilder gets the order for a body. Whatever the player changes, his
// other choices stay as far as they still fit.
class BodyOrder : public OverlayPart {
public:
    void Open(int chassisUid, const std::string& model);

private:
    // What follows from the choices.
    struct Plan {
        const ChassisUnit* unit = nullptr;
        const ChassisDef* chassis = nullptr;
        const CoachbuilderDef* builder = nullptr;
        std::vector<std::string> bodies;
        std::vector<const LayoutDef*> layouts;
        const LayoutDef* layout = nullptr;
        std::vector<int> seatOptions;
        int seats = 0;
        Rupiah price = 0;
        int readyDays = 0, workDays = 0;
        float comfort = 0;
        std::string pool;
    };

    bool Settle(Plan& plan);
    std::vector<std::string> BodiesOf(const CoachbuilderDef& builder, const Plan& plan) const;
    void ChooseBuilder(const Plan& plan);
    void ChooseLayout(Plan& plan);
    void Reckon(Plan& plan);

    void Draw();
    void Steps(Box& card);
    void Builders(Box& card, const Plan& plan);
    void BuilderCard(Box& card, const Plan& plan, const CoachbuilderDef& builder, float top);
    void BodyAndSeats(Box& card, const Plan& plan);
    void Interior(Box& card, const Plan& plan);
    void Colours(Box& card);
    void Process(Box& card, const Plan& plan);
    void Summary(Box& card, const Plan& plan);
    void Next(Box& column, const Plan& plan);
    void PlaceOrder();

    struct Spot {
        float x, y;  // of the middle, from the card's upper left corner
        float width, height = 44;
        int font = 15;
    };
    Button& Option(
        Box& card, std::string label, const Spot& spot, bool chosen, std::function<void()> choose);
    static void Label(Box& card, std::string text, float y);

    int chassisUid = -1, lastChassis = -1;
    std::string model, layoutId;
    int seatIndex = 0;
    bool toilet = false, smoking = false;
    int step = 0;
    InteriorSpec interior;
};
