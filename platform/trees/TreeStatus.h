#pragma once

// The result of a tick of a tree, or of one of its elements.
enum class TreeStatus { Invalid, Success, Failure, Running };
