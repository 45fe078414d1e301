#pragma once
// The reports that the company's servers take, by number. `KestroNet` and `GameToolNet` share them out.

enum NET_ACT : int {};
