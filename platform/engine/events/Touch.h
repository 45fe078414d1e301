#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Vec2.h"

namespace engine {

enum class TouchPhase { Began, Moved, Ended, Cancelled };

// A finger that touches the screen.
class Touch : public Ref {
public:
    Touch(int id, Vec2 location) : id_(id), location_(location), previous_(location), start_(location) {}

    int getId() const { return id_; }
    Vec2 getLocation() const { return location_; }  // where the finger is, in design points, y up
    Vec2 getStartLocation() const { return start_; }
    Vec2 getDelta() const { return location_ - previous_; }

    void moveTo(Vec2 location) {
        previous_ = location_;
        location_ = location;
    }

private:
    int id_;
    Vec2 location_;
    Vec2 previous_;
    Vec2 start_;
};

}  // namespace engine
