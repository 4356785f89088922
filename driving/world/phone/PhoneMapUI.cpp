#include "driving/world/phone/PhoneMapUI.h"

#include "driving/world/phone/PhoneKit.h"

void PhoneMapUI::OnFrame(float) {
    clockText->Set(hour ? TimeText(hour()) : TimeText());
}
