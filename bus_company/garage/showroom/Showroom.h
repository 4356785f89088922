#pragma once

#include "bus_company/garage/showroom/CorvaGarasi.h"
#include "bus_company/garage/showroom/TurntableCamera.h"
#include "bus_company/look/OverlayKit.h"

// What the dealer shows in the garage: one thing at a time on the turntable, what is to be said of
// it at the sides, and a golden button below between two arrows. Each kind of sale is a component
// on the garage's canvas.
class Sale : public Component, public OverlayKit {
public:
    void OnCreate() override;

    struct Offer {
        std::string button, price;
        bool before = false, after = false;  // there is more to see that way
        bool pays = false;                   // at once: nobody should do that by pressing Enter
    };
    virtual void Enter() = 0;  // the player comes to it
    virtual Offer Now() = 0;
    virtual void Fill(Box& room) = 0;
    virtual void Step(int direction) = 0;
    virtual void Press() = 0;  // the golden button

protected:
    void Redraw();
    Object* ShowModel(const std::string& model);  // painted as the company's other ones are
    static void Look(const TurntableCamera::View& view);

    CorvaGarasi* garage = nullptr;
    CorvaSim* sim = nullptr;
};

class Showroom : public Component, public OverlayKit {
public:
    void OnStart() override;
    void Redraw();

private:
    void Open();
    void Bar();

    CorvaGarasi* garage = nullptr;
    Ref<Box> content;
    Ref<Sale> open;
    Subscription changes;
};
