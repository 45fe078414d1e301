#pragma once
// The icons of the company's other games on the game-over page. There are none: no ad data is ever fetched.

#include <string>

class KestroTableViewAdController {
public:
    static KestroTableViewAdController* getInstance() {
        static KestroTableViewAdController controller;
        return &controller;
    }

    void init(const std::string& /*placement*/) {}
};
