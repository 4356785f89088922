/*
 * Holds the state of the sale: the plan being put together, the current step, the model on the
 * turntable and the preview of its seats. The panels are drawn from the plan, so a choice changes
 * the plan first and the drawing follows.
 */
#pragma once

#include "bus_company/garage/showroom/SeatPreview.h"
#include "bus_company/garage/showroom/Showroom.h"

// A new bus in four steps: chassis, seats, body and payment. It grows on the turntable meanwhile.
class BuildABus : public Sale {
public:
    void Enter() override;
    Offer Now() override;
    void Fill(Box& room) override;
    void Step(int direction) override;
    void Press() override;

private:
    // The order matters. The values index the views, button labels and step names, and step >=
    // Body means that a body stands on the turntable.
    enum Steps { Chassis, Seats, Body, Payment };
    void GoTo(int next);
    void ShowChassis();
    void ShowSeats();
    void ShowBody();
    void TakeBody(const std::string& model);
    void Pay();

    // ---- BuildPanels.cpp ----
    struct Choice {
        std::string name, label;
        bool chosen = false;
        std::function<void()> choose;
        std::optional<Colour> swatch = {};
    };
    void Choices(ScrollView& list, int inARow, float height, const std::vector<Choice>& choices);
    static void Heading(ScrollView& list, std::string text);
    static void Words(ScrollView& list, std::string text, const TextStyle& style);
    void StepBar(Box& room);
    void SeatChoices(ScrollView& list);
    void InteriorChoices(ScrollView& list);
    void BodyChoices(ScrollView& list);
    void Process(ScrollView& list);
    void Summary(Box& card);

    // Empty until the first Enter, which has to come before the methods that use it.
    std::optional<BuildPlan> plan;
    int step = Chassis;
    Ref<Object> shown;  // the chassis or the body
    SeatPreview preview;
};
