#pragma once
// Turns methods of a service into plain functions, for records such as AdFacts. Through these records, parts
// of the SDK call services that are built on them.

// Returns a function that calls this method of the service. The first call makes the service.
template <class Service, class Result, class... Arguments>
auto toService(Result (Service::*method)(Arguments...)) {
    return [method](Arguments... arguments) { return (Service::getInstance()->*method)(arguments...); };
}
template <class Service, class Result, class... Arguments>
auto toService(Result (Service::*method)(Arguments...) const) {
    return [method](Arguments... arguments) { return (Service::getInstance()->*method)(arguments...); };
}
