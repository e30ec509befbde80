/*
 * Counts the fewest letters to change, add or leave out between two names, with a single row of
 * the usual table: "bal" and "Ball" are 1 apart.
 */
#include "engine/did_you_mean.h"

#include <algorithm>
#include <cctype>
#include <utility>
#include <vector>

namespace Tillory {

size_t NameDistance(std::string_view a, std::string_view b) {
  std::vector<size_t> row(b.size() + 1);
  for (size_t j = 0; j <= b.size(); ++j) row[j] = j;
  for (size_t i = 1; i <= a.size(); ++i) {
    size_t corner = std::exchange(row[0], i);
    for (size_t j = 1; j <= b.size(); ++j) {
      size_t change = corner + (std::tolower(a[i - 1]) != std::tolower(b[j - 1]));
      // The old value is the corner for the next column, so it's kept before being overwritten.
      corner = row[j];
      row[j] = std::min({change, row[j] + 1, row[j - 1] + 1});
    }
  }
  return row.back();
}

}
