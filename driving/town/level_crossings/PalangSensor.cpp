/*
 * Lowers and lifts the gates of a crossing. The sensor turns contacts into a state for both gates,
 * and switches sound and blocker along with them; each gate then moves there over its own frames.
 */
#include "driving/town/level_crossings/PalangSensor.h"

#include "engine/physics/Collider.h"

void PalangGate::OnFrame(float dt) {
    if (open == target) return;
    // Goes from 1, open, to 0, closed. A gate called back halfway turns round where it is.
    open = MoveTowards(open, target, dt / seconds);
    Turn();
}

void PalangGate::Turn() {
    if (arm) arm->SetLocalRotation(Euler(openAngle * SmoothStep(open), 0));
}

void PalangSensor::OnStart() {
    if (Palang1) {
        animPintu1 = Palang1->Get<PalangGate>();
        audioSource = Palang1->Get<SoundSource>();
    }
    if (Palang2) animPintu2 = Palang2->Get<PalangGate>();
    PlayGates("KAopen");
}

void PalangSensor::PlayGates(std::string_view state) {
    for (PalangGate* gate : {animPintu1.Get(), animPintu2.Get()}) {
        if (gate) gate->Play(state);
    }
}

void PalangSensor::OnTrigger(const Contact& contact) {
    if (!contact.other) return;
    const std::string& tag = contact.other->Whole().tag;
    // Closing needs a contact that begins and opening one that ends, so both can't be true at
    // once.
    const bool closes = contact.when == Contact::Begins && (tag == "Player" || tag == "KAclose"),
               opens = contact.when == Contact::Ends && tag == "KAopen";
    if (!closes && !opens) return;
    PlayGates(closes ? "KAclose" : "KAopen");
    if (audioSource) closes ? audioSource->Play() : audioSource->Stop();
    if (Blocker) Blocker->SetActive(closes);
}
