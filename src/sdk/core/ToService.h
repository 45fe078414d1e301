#pragma once
// Turns methods of a service into plain functions. Records such as AdFacts hold these functions, so that a
// part of the SDK can call a service without including its header.

// Returns a function that calls this method of the service. The service itself is made when it is first
// needed.
template <class Service, class Result, class... Arguments>
auto toService(Result (Service::*method)(Arguments...)) {
    return [method](Arguments... arguments) { return (Service::getInstance()->*method)(arguments...); };
}
template <class Service, class Result, class... Arguments>
auto toService(Result (Service::*method)(Arguments...) const) {
    return [method](Arguments... arguments) { return (Service::getInstance()->*method)(arguments...); };
}
