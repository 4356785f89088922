/*
 * Builds a whole forecourt in code: a pool of customers, the business, a machine for each bay and
 * fourteen cars on the road, tied together by references. The order matters, as AddBay reads the
 * queue and the business, and SharedRoad is given both traffic and queue. The three pointers stay
 * null until the scene is built.
 */
#pragma once

#include "car_wash/business/Premises.h"
#include "car_wash/forecourt/SharedRoad.h"
#include "car_wash/forecourt/WashSequenceController.h"
#include "engine/base/Random.h"
#include "engine/objects/TestScene.h"

// Three machines, twenty customers and the road, as plain boxes, beside a business that begins.
class TestForecourt : public TestScene {
protected:
    using Car = CustomerVehicleController;

    TestForecourt() {
        // The same numbers come in each run, so a test meets the same customers.
        Random::Seed(5);
        World::AddScene("AutoWash", "AutoWash", [this](Scene& scene) {
            queue = &scene.Add("Queue").Add<VehicleQueueManager>();
            // Lengths go from 3.5 to 4.9 in steps of 0.2 and then begin again: the ninth car is
            // 3.5 long like the first.
            for (int i = 0; i < 20; ++i)
                queue->pool.push_back(AddCustomer(scene, 3.5f + 0.2f * float(i % 8)));
            business = &AddBusiness(scene, Premises::Bays);
            for (int bay = 0; bay < VehicleQueueManager::Bays; ++bay)
                AddBay(scene, bay);
            traffic = &scene.Add("Traffic").Add<CarWashTraffic>();
            for (int i = 0; i < 14; ++i)
                traffic->cars.push_back(scene.Add("Car"));
            auto& road = scene.Add("Road").Add<SharedRoad>();
            road.traffic = traffic;
            road.queue = queue;
        });
    }

    static Car& AddCustomer(Scene& scene, float length) {
        Object& root = scene.Add("Customer");
        Object& body = root.Add("Body");
        body.SetLocalPosition({0, 0.8f, 0});
        body.SetLocalScale({1.74f, 1.4f, length});
        body.Add<MeshRenderer>(UnitBox(), Material::Shared("solid", "Solid"));
        auto& car = root.Add<Car>();
        car.dirt = root.Add<VehicleDirtController>();
        return car;
    }

    void AddBay(Scene& scene, int bay) {
        Object& root = scene.Add("Bay");
        root.SetLocalPosition({queue->bayX[bay], 0, 0});
        auto& machine = root.Add<RolloverWashController>();
        machine.carriage = root.Add("Carriage");
        auto& sequence = root.Add<WashSequenceController>();
        sequence.machine = machine;
        sequence.bayIndex = bay;
        sequence.queue = queue;
        sequence.economy = business->Get<BusinessEconomyManager>();
        // Each knows the other: the sequence takes cars from the queue, and the queue looks at the
        // sequence to find an idle machine.
        queue->sequences[bay] = sequence;
    }

    Object* business = nullptr;
    VehicleQueueManager* queue = nullptr;
    CarWashTraffic* traffic = nullptr;
};
