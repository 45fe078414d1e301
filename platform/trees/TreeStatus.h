#pragma once
// How a tree or one of its elements stands after a tick.

enum class TreeStatus { Invalid, Success, Failure, Running };
