#pragma once
// Methods of services as plain functions, for the records by which lower rooms reach higher ones.

// The service is made when the first call needs it.
template <class Service, class Result, class... Arguments>
auto toService(Result (Service::*method)(Arguments...)) {
    return [method](Arguments... arguments) { return (Service::getInstance()->*method)(arguments...); };
}
template <class Service, class Result, class... Arguments>
auto toService(Result (Service::*method)(Arguments...) const) {
    return [method](Arguments... arguments) { return (Service::getInstance()->*method)(arguments...); };
}
