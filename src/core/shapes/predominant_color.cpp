/*
 * Groups the visible pixels of a picture by k-means and returns the mean colour of each group.
 * Grouping runs on normalized copies, but the resulting cluster numbers are applied to the
 * original colours, so the means are real colours. The random generator has a fixed seed, which
 * makes the result repeatable for the same pixels.
 */
#include "core/shapes/predominant_color.h"

#include <random>

#include "engine/drawing/texture.h"

namespace Tillory {

// So that each channel counts the same, however much it varies.
static std::vector<Vector3> NormalizeColors(std::vector<Vector3> colors) {
  // Runs once per channel through a pointer to member. The list must not be empty, as the sums are
  // divided by its size; Compute makes sure of that.
  for (float Vector3::*channel : {&Vector3::x, &Vector3::y, &Vector3::z}) {
    double sum = 0, squares = 0;
    for (auto& color : colors) sum += color.*channel;
    float mean = static_cast<float>(sum / colors.size());
    for (auto& color : colors) squares += (color.*channel - mean) * (color.*channel - mean);
    float variance = static_cast<float>(squares / colors.size());
    // A channel with one value throughout becomes 0 instead of dividing by zero, and so adds
    // nothing to distances.
    for (auto& color : colors) color.*channel = variance > 0 ? (color.*channel - mean) / variance : 0;
  }
  return colors;
}

namespace {
struct ColorCluster {
  Vector3 sum;
  size_t count = 0;
  // Needs at least one member. ClusterColors keeps every cluster filled.
  Vector3 Mean() const { return sum / static_cast<float>(count); }
};
}

static std::vector<ColorCluster> GatherClusters(const std::vector<Vector3>& colors, const std::vector<size_t>& members,
                                                size_t count) {
  std::vector<ColorCluster> clusters(count);
  for (size_t i = 0; i < colors.size(); ++i) {
    clusters[members[i]].sum += colors[i];
    ++clusters[members[i]].count;
  }
  return clusters;
}

// The number of the cluster of each colour.
static std::vector<size_t> ClusterColors(const std::vector<Vector3>& colors, size_t count) {
  std::mt19937 random(0);
  std::vector<size_t> members(colors.size());
  // The first colours seed one cluster each, so none starts empty. This relies on there being at
  // least as many colours as clusters.
  for (size_t i = 0; i < members.size(); ++i) members[i] = i < count ? i : random() % count;
  // Each round moves every colour to its nearest mean; the bound ends the loop even if the groups
  // never settle.
  for (size_t round = 0; round < colors.size() * 10; ++round) {
    auto clusters = GatherClusters(colors, members, count);
    std::vector<size_t> nearest(colors.size()), sizes(count);
    for (size_t i = 0; i < colors.size(); ++i) {
      float best = INFINITY;
      for (size_t k = 0; k < count; ++k) {
        float distance = (colors[i] - clusters[k].Mean()).SquareLength();
        if (distance < best) {
          best = distance;
          nearest[i] = k;
        }
      }
      ++sizes[nearest[i]];
    }
    // Stops when nothing moved, or when a cluster would become empty. In the second case the
    // previous grouping is kept, so Mean never divides by zero.
    if (nearest == members || std::count(sizes.begin(), sizes.end(), 0u)) break;
    members = std::move(nearest);
  }
  return members;
}

std::vector<Color> KMeansPredominantColor::Compute(const Texture& texture, int numClusters) {
  size_t count = static_cast<size_t>(std::max(numClusters, 0));
  std::vector<Vector3> colors;
  for (Color pixel : texture.Pixels()) {
    if (pixel.a > 0.5f) colors.emplace_back(pixel.r, pixel.g, pixel.b);
  }
  std::vector<Color> means(count);
  // With too few visible pixels the caller still gets as many entries as it asked for, all default
  // colours.
  if (count == 0 || colors.size() < count) return means;
  auto clusters = GatherClusters(colors, ClusterColors(NormalizeColors(colors), count), count);
  std::sort(clusters.begin(), clusters.end(), [](auto& a, auto& b) { return a.count < b.count; });
  std::transform(clusters.begin(), clusters.end(), means.begin(), [](auto& cluster) {
    Vector3 mean = cluster.Mean();
    return Color{mean.x, mean.y, mean.z};
  });
  return means;
}

}
