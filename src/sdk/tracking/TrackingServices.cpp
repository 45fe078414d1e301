#include "sdk/tracking/TrackingServices.h"

TrackingServices& TrackingServices::connected() {
    static auto& only = *new TrackingServices;
    return only;
}
