/*
 * Writes the given hour on the clock each frame, or the player's own time without one.
 */
#include "driving/delivery/phone/PhoneMapUI.h"

#include "driving/delivery/phone/PhoneKit.h"

void PhoneMapUI::OnFrame(float) {
    clockText->Set(hour ? TimeText(hour()) : TimeText());
}
