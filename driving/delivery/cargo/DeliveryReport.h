#pragma once

#include "engine/canvas/Kit.h"

// The waybill after a delivery: what was carried, how well, and what it pays. It lies on the panel
// that ends a trip and takes its buttons along.
class DeliveryReport : public Component {
public:
    struct Data {
        std::string pickup, delivery, cargo;
        int weightKg = 0;
        bool fragile = false, urgent = false, overload = false, onTime = true;
        float distanceM = 0;
        float timeUsed = 0, timeLimit = 0;  // seconds; no limit is 0
        float condition = 1;
        // These add up: the fee, less the damage, and what time has added or taken.
        int baseFee = 0, damage = 0, timeAdjust = 0, total = 0;
    };
    void Show(const Data& delivery, Object& panel);

    struct Mark {
        char letter;
        int stars;
    };
    static Mark Grade(const Data& delivery);

private:
    void Build(Box& panel);
    void AddHeader();
    void AddStamp();
    void AddRoute();
    void AddCargo();
    void AddPerformance();
    void AddPayment();
    void AddFooter(Object& content);
    Routine Animate();
    Routine FadeRow(Ref<Group> row);

    // Places count from the upper left corner, with y down.
    struct Place {
        float x, y, width, height;
    };
    Box& Row(const Place& place);
    void Heading(float x, float y, float width, const char* title);
    void KeyValue(const Place& place, std::string key, std::string value, Colour colour);

    Data data;
    Ref<Box> card, stamp;
    Ref<Text> totalText;
    std::vector<Ref<Group>> rows;
};
