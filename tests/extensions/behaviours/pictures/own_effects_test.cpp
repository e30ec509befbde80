/*
 * Checks effects that a prop creates for itself from a template, and effects that are shown once
 * and vanish. A test gets a prop from Prop, sets its fields and only then calls Start, after which
 * the effect is found below the prop. From there the particle systems themselves are read:
 * colours, sizes, speeds, places and the number of living particles.
 */
#include "extensions/behaviours/pictures/effect_copy.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "tests/fixtures/added_props.h"

namespace Tillory::Test {

class OwnEffectTest : public AddedProps {
 protected:
  // The prop isn't started here, so that a test can still set the fields that Start uses.
  static TYEInstantiateParticleSystem& Prop(std::string_view effect) {
    auto& prop = Make<TYEInstantiateParticleSystem>();
    prop.particleTemplate = Prefab(Text("effects/own/", effect));
    return prop;
  }
  static int Particles(SceneObject& effect) {
    int count = 0;
    for (auto& system : effect.GetComponentsBelow<ParticleSystem>()) count += system->ParticleCount();
    return count;
  }
};

TEST_F(OwnEffectTest, ColoursGoToTheSystemsInTheirOrder) {
  const Color red{1, 0, 0, 1}, blue{0, 0, 1, 1}, unset{0, 0, 0, 0};
  std::vector<Color> own;
  // The template's own colours, read in the order in which the systems are found below it. They
  // are what remains where no colour applies.
  for (auto& system : Prefab("effects/own/flame")->GetComponentsBelow<ParticleSystem>(true))
    own.push_back(system->main.startColor.colorMax);
  struct Case {
    Color color;
    bool toChildren;
    std::vector<Color> children, expected;
  };
  // An unset main colour leaves the children alone too, even if they have colours. Where a child's
  // colour is missing or unset, the main one is used: blue with {unset, red} gives blue, blue,
  // red.
  for (auto& each : {Case{unset, true, {red}, own}, Case{blue, false, {red}, {blue, own[1], own[2]}},
                     Case{blue, true, {red}, {blue, red, blue}}, Case{blue, true, {unset, red}, {blue, blue, red}}}) {
    auto& prop = Prop("flame");
    prop.color = each.color, prop.applyToChildren = each.toChildren, prop.childrenColors = each.children;
    Start(prop);
    std::vector<Color> found;
    for (auto& system : prop.GetComponentsBelow<ParticleSystem>()) found.push_back(system->main.startColor.colorMax);
    EXPECT_EQ(found, each.expected);
  }
}

TEST_F(OwnEffectTest, ScaleCountsOnceAndMultipliesUp) {
  auto& prop = Prop("steam");
  prop.particleScale = 2;
  prop.zeroRotation = true;
  Start(prop);
  auto steam = prop.ParticleSystem();
  EXPECT_FALSE(steam->IsPlaying());
  steam->Emit(200);
  // The template's size of 0.7 times the scale of 2 gives 1.4.
  EXPECT_NEAR(std::ranges::max(steam->Particles(), {}, &Particle::startSize).startSize, 1.4f, 0.05f);
  EXPECT_GT(std::ranges::min(steam->Particles(), {}, [](auto& each) { return each.velocity.y; }).velocity.y, 0.4f);
  steam->GetComponent<ParticleScaler>()->Scale(3);
  // The later scale multiplies the earlier one: 0.7 * 2 * 3 = 4.2. The transform shows only the 3,
  // since the prop's own scale isn't counted there.
  EXPECT_NEAR(steam->main.startSize.Constant(), 0.7f * 6, 0.001f);
  EXPECT_EQ(steam->transform.LocalScale().x, 3);
}

TEST_F(OwnEffectTest, CopyOfAPropHasOneEffectOfItsOwn) {
  auto& prop = Prop("smoke");
  prop.playOnCreated = true;
  Start(prop);
  auto& copy = Copy(prop);
  // Copying takes the children along, so a copy that also made an effect would end up with two.
  ASSERT_EQ(copy.NumOfChilds(), 1);
  EXPECT_EQ(copy.ParticleSystem(), copy.GetComponentBelow<ParticleSystem>());
  EXPECT_TRUE(copy.ParticleSystem()->IsPlaying());
  EXPECT_EQ(copy.ParticleSystem()->object.DoNotSave(), neverSaved);
}

TEST_F(OwnEffectTest, CustomizedEffectIsPlayedWhereItsPropStands) {
  auto& shelf = SceneObject::Create("Shelf");
  auto& prop = Prop("smoke");
  prop.transform.SetParent(&shelf.transform);
  auto& custom = prop.object.AddComponent<CustomizableParticleSystem>();
  custom.modifyHeight = custom.modifyWidth = true;
  custom.startLifeTimeConstant = 9, custom.radius = 3;
  Start(prop);
  prop.SetWorldPosition({4, 5});
  custom.PlayParticleEffect();
  // Moved away right after the start. The particles have to stay around 4, where the prop stood
  // when the effect was played.
  prop.SetWorldPosition({40, 5});
  Wait(60);
  auto& particles = prop.ParticleSystem()->Particles();
  // The loop below would pass without a single particle, so there must be some first.
  ASSERT_GT(particles.size(), 5);
  for (auto& each : particles) EXPECT_TRUE(each.lifetime == 9 && std::abs(each.position.x - 4) < 4);
  // At least one particle is more than a unit away, which shows that the wider radius is in use.
  EXPECT_TRUE(std::ranges::any_of(particles, [](auto& each) { return std::abs(each.position.x - 4) > 1; }));
}

TEST_F(OwnEffectTest, EffectsThatAreShownOnceHavePlayedOutWhenTheyGo) {
  for (auto name : {"bubbles", "confetti", "crumbs", "dust", "flame", "hearts", "leaves", "smoke", "sparkle", "splash",
                    "stars", "steam"}) {
    SCOPED_TRACE(name);
    auto effect = ShowEffect(Prefab(Text("effects/once/", name)), {0, 5});
    int most = 0, last = 0;
    // The loop ends when the effect removes itself, or after 200 steps. By then last holds the
    // count from its final step, and 0 means that no particle was cut off in mid-life.
    for (int frame = 0; effect && frame < 200; ++frame, Wait(1)) most = std::max(most, last = Particles(*effect));
    EXPECT_FALSE(effect);
    EXPECT_GE(most, 4);
    EXPECT_EQ(last, 0);
  }
}

}
