#pragma once
// Makes plain functions of a service's methods, for records such as AdFacts, by which lower rooms call higher
// ones.

// Returns a function that calls this method of the service. The first call makes the service.
template <class Service, class Result, class... Arguments>
auto toService(Result (Service::*method)(Arguments...)) {
    return [method](Arguments... arguments) { return (Service::getInstance()->*method)(arguments...); };
}
template <class Service, class Result, class... Arguments>
auto toService(Result (Service::*method)(Arguments...) const) {
    return [method](Arguments... arguments) { return (Service::getInstance()->*method)(arguments...); };
}
