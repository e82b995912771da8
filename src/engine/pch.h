// What nearly every file includes, compiled once.
#pragma once
#include <fmt/format.h>

#include <algorithm>
#include <any>
#include <array>
#include <cmath>
#include <coroutine>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <variant>
#include <vector>
