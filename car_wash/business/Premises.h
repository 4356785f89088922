#pragma once

class Object;
class Scene;

// The business itself: one object with the record, the money, the bills, the books and whoever
// else reckons. The bays have all of them; the office has those that go on without machines.
enum class Premises { Office, Bays };
Object& AddBusiness(Scene& scene, Premises where);
