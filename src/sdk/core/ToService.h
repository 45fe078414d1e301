#pragma once
// Turns methods of a service into plain functions. Records such as AdFacts hold these functions, so that code
// can call a service that is itself built on that code.

// Returns a function that calls this method of the service. The first call makes the service.
template <class Service, class Result, class... Arguments>
auto toService(Result (Service::*method)(Arguments...)) {
    return [method](Arguments... arguments) { return (Service::getInstance()->*method)(arguments...); };
}
template <class Service, class Result, class... Arguments>
auto toService(Result (Service::*method)(Arguments...) const) {
    return [method](Arguments... arguments) { return (Service::getInstance()->*method)(arguments...); };
}
