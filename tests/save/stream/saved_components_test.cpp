/*
 * Checks how components are turned into bytes and back: the exact layout, the member list of many
 * classes, round trips, records with unfamiliar or damaged content, and whole apps. Save and
 * Restore of the first fixture do the work for single components and are used again for the apps.
 * References are stored as instance ids and resolved through ComponentDictionary, so a test must
 * register who stands for which id before it restores, and clear the dictionary afterwards.
 */
#include <gtest/gtest.h>

#include <random>
#include <unordered_map>

#include "core/pool/identifier.h"
#include "core/rooms/room.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sorting_group.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/particle_system.h"
#include "engine/machines/state_machine.h"
#include "engine/objects/scene.h"
#include "save/sharing.h"
#include "save/stream/hierarchy.h"
#include "save/stream/saved_references.h"
#include "save/stream/serializer.h"
#include "tests/fixtures/all_rooms.h"
#include "tests/fixtures/damage.h"
#include "tests/fixtures/hex.h"
#include "tests/fixtures/played_room.h"
#include "tests/props/content_props.h"

namespace Tillory::Test {

using namespace FastSerializer;

// Gives the tests a scene of their own to make things in. Save and Restore are public and static
// because SavedApp, which doesn't derive from this class, calls them too.
class SavedComponents : public testing::Test {
 public:
  SavedComponents() { Scene::SetCurrent(&scene); }
  // The earlier scene is made current again here, in the body, since the member scene is destroyed
  // right after it and must not be the current one by then.
  ~SavedComponents() override {
    ComponentDictionary::Clear();
    Scene::SetCurrent(before);
  }

  template <class T>
  T& Make() {
    return SceneObject::Create("Thing").AddComponent<T>();
  }
  // Takes the serializer by the component's actual class, so a reference to the base class is
  // enough. The class must have a serializer, as the pointer is used unchecked.
  static std::string Save(const Component& component) {
    SerializationWriter writer;
    ReflectionExtensions::GetSerializer(component.Class())->SerializeUnnamedObject(writer, component);
    return writer.Take();
  }
  // Reads the record twice. The first pass has no component and must still use up exactly the same
  // bytes, as happens when something is read past; the second starts again at 0 and fills the
  // component.
  static void Restore(std::string_view saved, Component& component) {
    auto& serializer = *ReflectionExtensions::GetSerializer(component.Class());
    SerializationReader reader(saved);
    serializer.DeserializeUnnamedObject(reader, nullptr);
    EXPECT_EQ(reader.Left(), 0u);
    reader.SetPosition(0);
    serializer.DeserializeUnnamedObject(reader, &component);
    EXPECT_EQ(reader.Left(), 0u);
  }

 private:
  // Initialized before the constructor's body makes the new scene current, so it holds the scene
  // that was current until then.
  Scene* before = &Scene::Current();
  Scene scene{"Test"};
};

TEST_F(SavedComponents, HoldTheirMembersInOrder) {
  auto& group = Make<SortingGroup>();
  // Shows up below as 05000000, lowest byte first. Around it, 01000080 and 02000080 open and close
  // the object, each member begins with the four bytes of its key, and FEFFFF7F ends its value.
  group.sortingOrder = 5;
  EXPECT_EQ(Hex(Save(group)),
            WithoutSpaces("01000080 DF1FBDEC 00000000 FEFFFF7F C1A90D74 05000000 FEFFFF7F 4A934AF5 01 FEFFFF7F "
                          "02000080"));
  // A transform has no keys and no end marks between its members: ten bare floats, of which six
  // are zero (the 48 digits) and four are 1, which is 0000803F.
  EXPECT_EQ(Hex(Save(group.transform)), "01000080" + std::string(48, '0') + "0000803F0000803F0000803F0000803F02000080");
  EXPECT_EQ(ReflectionExtensions::GetSerializer(ClassTable<Camera>::info), nullptr) << "it isn't saved";
}

// The form of saved files: each class's members in their order, with the size of each value; {of one in an object}, and
// * where it differs.
TEST_F(SavedComponents, KeepTheFormThatAllAppsKnow) {
  // The number is glued to the name: "mass4" is mass with 4 bytes, and "saveVector21" is
  // saveVector2 with 1 byte. "size{8}" is an object with 8 bytes inside. A key that belongs to no
  // known field is written as a number, so "key244" is key 24 with 4 bytes. Changing an entry here
  // means changing the form of saved files.
  const std::pair<const char*, const char*> cases[] = {
      {"RigidBody",
       "mass4 drag4 angularDrag4 gravityScale4 bodyType4 useFullKinematicContacts1 freezeRotation1 "
       "constraints4 simulated1 sleepMode4 collisionDetectionMode4"},
      {"BoxCollider",
       "size{8} edgeRadius4 autoTiling1 isTrigger1 usedByEffector1 usedByComposite1 offset{8} "
       "sharedMaterial{4} enabled1"},
      {"CapsuleCollider",
       "size{8} direction4 isTrigger1 usedByEffector1 usedByComposite1 offset{8} sharedMaterial{4} enabled1"},
      {"CircleCollider", "radius4 isTrigger1 usedByEffector1 offset{8} sharedMaterial{4} enabled1"},
      {"EdgeCollider", "edgeRadius4 points* isTrigger1 usedByEffector1 offset{8} sharedMaterial{4} enabled1"},
      {"PolygonCollider",
       "points* pathCount4 autoTiling1 isTrigger1 usedByEffector1 usedByComposite1 offset{8} "
       "sharedMaterial{4} enabled1"},
      {"AnchoredJoint",
       "anchor{8} connectedAnchor{8} autoConfigureConnectedAnchor1 connectedBody4 enableCollision1 enabled1"},
      {"DistanceJoint",
       "autoConfigureDistance1 distance4 maxDistanceOnly1 anchor{8} connectedAnchor{8} "
       "autoConfigureConnectedAnchor1 connectedBody4 enableCollision1 enabled1"},
      {"HingeJoint",
       "useMotor1 useLimits1 motor* limits* anchor{8} connectedAnchor{8} autoConfigureConnectedAnchor1 "
       "connectedBody4 enableCollision1 enabled1"},
      {"TargetJoint",
       "anchor{8} target{8} autoConfigureTarget1 maxForce4 dampingRatio4 frequency4 connectedBody4 "
       "enableCollision1 enabled1"},
      {"JointMotor", "motorSpeed4 maxMotorTorque4"},
      {"JointAngleLimits", "min4 max4"},
      {"AreaEffector",
       "forceAngle4 useGlobalAngle1 forceMagnitude4 forceVariation4 drag4 angularDrag4 forceTarget4 "
       "useColliderMask1 colliderMask4 enabled1"},
      {"SpriteRenderer",
       "sprite{4} drawMode4 size{8} adaptiveModeThreshold4 tileMode4 color{4} flipX1 flipY1 enabled1 "
       "shadowCastingMode4 receiveShadows1 sharedMaterial{4} sortingLayerID4 sortingOrder4"},
      {"MeshFilter", "mesh{4} sharedMesh{4}"},
      {"MeshRenderer",
       "additionalVertexStreams{4} enabled1 shadowCastingMode4 receiveShadows1 lightmapIndex4 "
       "realtimeLightmapIndex4 lightmapScaleOffset{16} motionVectorGenerationMode4 "
       "realtimeLightmapScaleOffset{16} lightProbeUsage4 lightProbeProxyVolumeOverride{5} "
       "reflectionProbeUsage4 sortingLayerName* sortingLayerID4 sortingOrder4"},
      {"LineRenderer",
       "widthCurve* colorGradient* sharedMaterials* key23* key244 useWorldSpace1 loop1 numCornerVertices4 "
       "numCapVertices4 textureMode4 alignment4 enabled1 shadowCastingMode4 receiveShadows1 lightmapIndex4 "
       "realtimeLightmapIndex4 lightmapScaleOffset{16} motionVectorGenerationMode4 "
       "realtimeLightmapScaleOffset{16} lightProbeUsage4 lightProbeProxyVolumeOverride{5} "
       "reflectionProbeUsage4 sortingLayerID4 sortingOrder4"},
      {"WorldText",
       "text* font{4} fontSize4 fontStyle4 offsetZ4 alignment4 anchor4 characterSize4 lineSpacing4 tabSize4 "
       "richText1 color{4}"},
      {"RectTransform",
       "anchorMin{8} anchorMax{8} anchoredPosition3D{12} anchoredPosition{8} sizeDelta{8} pivot{8} "
       "offsetMin{8} offsetMax{8} localPosition{12} localRotation{16} localScale{12}"},
      {"SortingGroup", "sortingLayerID4 sortingOrder4 enabled1"},
      {"AudioSource",
       "volume4 pitch4 time4 timeSamples4 clip{4} loop1 ignoreListenerVolume1 playOnAwake1 "
       "ignoreListenerPause1 velocityUpdateMode4 panStereo4 spatialBlend4 spatialize1 spatializePostEffects1 "
       "reverbZoneMix4 bypassEffects1 bypassListenerEffects1 bypassReverbZones1 dopplerLevel4 spread4 "
       "priority4 mute1 minDistance4 maxDistance4 rolloffMode4 enabled1"},
      {"Animator",
       "rootPosition{12} rootRotation{16} applyRootMotion1 linearVelocityBlending1 updateMode4 "
       "stabilizeFeet1 feetPivotActive4 speed4 cullingMode4 recorderStartTime4 recorderStopTime4 "
       "runtimeAnimatorController{4} layersAffectMassCenter1 logWarnings1 fireEvents1 enabled1"},
      {"ParticleRenderer",
       "renderMode4 lengthScale4 velocityScale4 cameraVelocityScale4 normalDirection4 alignment4 pivot{12} "
       "sortMode4 sortingFudge4 minParticleSize4 maxParticleSize4 mesh{4} enabled1 shadowCastingMode4 "
       "receiveShadows1 lightmapIndex4 realtimeLightmapIndex4 lightmapScaleOffset{16} "
       "motionVectorGenerationMode4 realtimeLightmapScaleOffset{16} lightProbeUsage4 "
       "lightProbeProxyVolumeOverride{5} reflectionProbeUsage4 sortingLayerName* sortingLayerID4 "
       "sortingOrder4"},
      {"ParticleMain",
       "duration4 loop1 prewarm1 startDelay* startDelayMultiplier4 startLifetime* startLifetimeMultiplier4 startSpeed* "
       "startSpeedMultiplier4 startSize3D1 startSize* startSizeMultiplier4 startSizeX* startSizeXMultiplier4 "
       "startSizeY* startSizeYMultiplier4 startSizeZ* startSizeZMultiplier4 startRotation3D1 startRotation* "
       "startRotationMultiplier4 startRotationX* startRotationXMultiplier4 startRotationY* startRotationYMultiplier4 "
       "startRotationZ* startRotationZMultiplier4 randomizeRotationDirection4 startColor* gravityModifier* "
       "gravityModifierMultiplier4 simulationSpace4 simulationSpeed4 scalingMode4 playOnAwake1 maxParticles4"},
      {"MinMaxCurve", "mode4 curveMultiplier4 curveMax* curveMin* constantMax4 constantMin4 constant4 curve*"},
      {"MinMaxGradient", "mode4 gradientMax* gradientMin* colorMax{4} colorMin{4} color{4} gradient*"},
      {"AnimationCurve", "keys* preWrapMode4 postWrapMode4"},
      {"Keyframe", "time4 value4 inTangent4 outTangent4 tangentMode4"},
      {"Gradient", "colorKeys* alphaKeys* mode4"},
      {"GradientColorKey", "color{4} time4"},
      {"GradientAlphaKey", "alpha4 time4"},
      {"TYSocket",
       "socketTag* maxAcceptedItems4 DiscardLastItem1 MoveAnimation1 GoToAnchorX1 GoToAnchorY1 CalcFromBase1 "
       "AnimSpeed4 RemoveIfDraggableIsBigger1 MakeShureIsInsideCollider1 RecieveIfMiddleInside1 ignoreWhenFull1 "
       "UpAnimation1 UpDistance4 objectsSplits4 recieveClip{4} recieveVolume4 enabled1"},
      {"TYSocketTag", "socketTag* offset{8} rotate4 flipping4 onlyDetectHover1 enterClip{4}"},
      {"TYHoverTag", "hoverTag*"},
      {"TYHovering", "hoverTag* enabled1"},
      {"TYHoverDetect", "targetPoint4 castRadius4 enabled1"},
      {"TYSimpleSensitiveTarget", "ID* targets4 animate1 yOffset4 radius4 enabled1"},
      {"TYObjectsSocket", "IDList* enabled1"},
      {"TYPhysics",
       "placementLayers{4} dropToSuportCollider1 sweepType4 boxSize{8} boxOffset{8} customBounds4 "
       "Velocity{8} DraggableCollider4 SupportCollider4 enabled1"},
      {"TYPlacementCollider",
       "onCollisionGo4 forceAddToSocket1 dynamicOrder1 RayOriginPoint{8} RayHitPoint{8} "
       "RayColliderHit4 enabled1"},
      {"TYOffset", "offset{12} enabled1"},
      {"TYIdentifierHolder", "ObjectID4"},
      {"StateMachineLateFrame", "TargetFSMs* enabled1"},
      {"StateMachineTriggerStart2D", "enabled1"},
      {"TransformSaver", "ID4 enabled1"},
      {"ChildrensActiveSaver", "childrens* ID4 enabled1"},
      {"TYComponentSaver", "ID4 enabled1"},
      {"ClickObjectAnimationSaver", "ID4 enabled1"},
      {"StateMachineSaver",
       "saveState1 saveInt1 saveBool1 saveFloat1 saveString1 saveVector21 saveVector31 saveColor1 ID4 enabled1"},
      {"RComponent", "typeID4 ObjectID4"},
      {"RSceneObject", "ObjectID4"},
  };
  // One object takes all the component classes of the list in turn; plain records get memory of
  // their own instead.
  SceneObject& object = SceneObject::CreateInactive("Thing");
  for (auto& [name, expected] : cases) {
    const ClassInfo* type = ClassInfo::Find(name);
    ASSERT_TRUE(type) << name;
    SerializationWriter writer;
    if (type->kind == ClassInfo::ComponentClass) {
      ReflectionExtensions::GetSerializer(*type)->SerializeUnnamedObject(writer, object.AddComponent(*type));
    } else {
      // Elements of max_align_t make the memory aligned for any ordinary type. The division rounds
      // down, so the 1 added makes up for the rest. The vector knows nothing of the record inside,
      // which is why it is constructed and destroyed by hand.
      std::vector<std::max_align_t> record(type->type->size / sizeof(std::max_align_t) + 1);
      type->type->construct(record.data());
      SerializeRecord(writer, *type, record.data());
      type->type->destroy(record.data());
    }
    std::string_view wanted = expected;
    std::string members;
    SerializationReader reader(writer.Bytes());
    // ReadFields starts at the first key, so the mark that opens the object has to be consumed
    // first.
    reader.IgnorePattern(Markers::startObject);
    reader.ReadFields([&](int32_t key) {
      const FieldInfo* field = nullptr;
      for (const FieldInfo* each : type->allFields) {
        if (each->Key() == key) field = each;
      }
      // Peeks at the next four bytes to see whether an object begins, then goes back so that
      // IgnoreField sees the value from its start. Even a value of one byte can be peeked at,
      // because at least one more mark or key follows it.
      size_t start = reader.Position();
      bool isObject = reader.ReadInt() == Markers::startObject;
      reader.SetPosition(start);
      reader.IgnoreField();
      // Takes off the mark that ends the value, which is as long as a key. An int moves the reader
      // by 8 and gives 4. A vector of two floats moves it by 4 + 8 + 4 = 16 and gives 12, from
      // which the opening mark is taken off below, leaving {8}.
      size_t size = reader.Position() - start - sizeof key;
      members += (members.empty() ? "" : " ") + (field ? std::string(field->name) : Text("key", key));
      // Looks at the expected text just behind what has been built so far. Once the two differ in
      // length this may hit the wrong place, but then the comparison fails anyway. The min is
      // needed because substr throws when it starts beyond the end.
      bool isOfAnySize = wanted.substr(std::min(members.size(), wanted.size())).starts_with('*');
      members += isOfAnySize ? "*" : isObject ? Text("{", size - sizeof key, "}") : Text(size);
      return true;
    });
    EXPECT_EQ(members, expected) << name;
  }
}

TEST_F(SavedComponents, ComeBackWithAllTheirMembers) {
  auto& first = Make<Cupboard>();
  auto& other = Make<Cupboard>();
  first.isOpen = true;
  first.count = -7;
  first.small = 200;
  first.exact = 0.1;
  first.label = "Tür";
  first.heat = Heat::High;
  first.flat = {1.5f, -2};
  first.turn = Quaternion::Angle(90);
  first.paint = {1, 0.5f, 0, 1};
  first.trim = {1, 2, 3, 4};
  first.layers = {5};
  first.top = {{3, 4}, 5, other.object};
  // The tray points to the object that is being saved, so this reference must change on the way,
  // while the one in top to the other cupboard must not.
  first.bottom = Tray{{6, 7}, 8, first.object};
  first.slots = {{{1, 1}, 1, {}}, {{2, 2}, 2, other.object}};
  first.numbers = {1, -2, 3};
  first.flags = {true, false};
  first.thing = other.object;
  first.spot = other.transform;
  first.next = other;
  // Three cases in one list: somebody else, nobody, and the cupboard itself.
  first.others = {other, nullptr, first};
  first.SetDoubled(8);
  first.SetEnabled(false);
  std::string saved = Save(first);

  auto& second = Make<Cupboard>();
  // The other cupboard and its transform stand for themselves, as they aren't restored here.
  for (Component* component : {static_cast<Component*>(&other), static_cast<Component*>(&other.transform)})
    ComponentDictionary::AddComponentReference(component->InstanceId(), *component);
  // The ids of the first cupboard now lead to the second. Without these two lines, what pointed to
  // the first could not come back as pointing to the second.
  ComponentDictionary::AddComponentReference(first.InstanceId(), second);
  ComponentDictionary::AddComponentReference(first.transform.InstanceId(), second.transform);
  Restore(saved, second);
  EXPECT_EQ(second.label, "Tür");
  EXPECT_EQ(second.heat, Heat::High);
  // A colour is kept in four bytes: 0.5 * 255 is 127.5, cut down to 127. The value that comes back
  // is therefore a little less than the 0.5 that was saved.
  EXPECT_EQ(second.paint.g, 127 / 255.f);
  EXPECT_EQ(second.bottom->thing, second.object) << "what pointed into the saved tree points into the new one";
  EXPECT_EQ(second.slots[1].size, 2);
  EXPECT_EQ(second.others, (std::vector<Ref<Cupboard>>{other, nullptr, second}));
  EXPECT_FALSE(second.IsEnabled());
  // Whatever else it holds is in its own record, which differs in nothing but who it refers to.
  first.bottom->thing = second.object;
  // The places where the first cupboard refers to itself are turned to the second, so that the two
  // records can be compared byte by byte.
  first.others[2] = second;
  EXPECT_EQ(Save(second), Save(first));

  // A record of nothing: all is zero, not as it was or as the class begins.
  SerializationWriter nothing;
  nothing.StartObject();
  nothing.EndObject();
  Restore(nothing.Bytes(), second);
  EXPECT_EQ(second.top.size, 0);
  // Even a rotation is all zero then, although a turn by nothing would have w = 1.
  EXPECT_EQ(second.turn.w, 0);
  EXPECT_FALSE(second.bottom);
  EXPECT_TRUE(second.slots.empty());
  EXPECT_EQ(second.label, "");
}

// Members in another order, twice, with none in a list, and with what only a newer app knows.
TEST_F(SavedComponents, ComeBackFromWhatOtherAppsWrote) {
  SerializationWriter writer;
  writer.StartObject();
  // This value is overwritten: count comes again at the end of the record, and the last one, 4,
  // has to win.
  writer.SetInt(NameHash("count"), 1);
  writer.SetNullArray(NameHash("newer"));
  writer.SetBool(NameHash("enabled"), true);
  // An unknown object with a member of a known name inside. Its 2 must be skipped together with
  // the object and never reach the cupboard's own count.
  writer.StartObject(NameHash("newest"));
  writer.SetInt(NameHash("count"), 2);
  writer.EndObject();
  writer.StartObject(NameHash("slots"));
  // A list is an object that begins with its number of elements. Of these three, the first and the
  // last are just an end mark and thus none; only the middle one is an object. The restored list
  // drops the empty ones and has size 1.
  writer.Write(int32_t{3});
  writer.EndValue();
  writer.StartObject();
  writer.SetFloat(NameHash("size"), 9);
  writer.EndObject();
  writer.EndValue();
  writer.EndObject();
  writer.SetInt(NameHash("heat"), 3);
  writer.SetInt(NameHash("count"), 4);
  writer.EndObject();
  auto& cupboard = Make<Cupboard>();
  Restore(writer.Bytes(), cupboard);
  EXPECT_EQ(cupboard.count, 4);
  EXPECT_TRUE(cupboard.IsEnabled());
  ASSERT_EQ(cupboard.slots.size(), 1u);
  EXPECT_EQ(cupboard.slots[0].size, 9);
  EXPECT_EQ(cupboard.heat, Heat::Off) << "there is no such heat";
}

TEST_F(SavedComponents, RefuseDamage) {
  auto& cupboard = Make<Cupboard>();
  // Lists, an optional record, numbers and text give the damage different kinds of lengths and
  // marks to hit.
  cupboard.slots.resize(3);
  cupboard.bottom.emplace();
  cupboard.numbers = {1, 2, 3};
  cupboard.label = "cupboard";
  const std::string saved = Save(cupboard);
  auto& serializer = *ReflectionExtensions::GetSerializer(cupboard.Class());
  // The fixed seed damages the record in the same ways on each run, so a failure can be repeated.
  std::mt19937 random(3);
  int refused = 0;
  for (int i = 0; i < 10000; ++i) {
    const std::string damaged = Damage(saved, random);
    try {
      SerializationReader reader(damaged);
      // As in Restore, the pass without a component comes first. If it throws, the cupboard isn't
      // touched in this round. An exception of another type ends the test as a failure.
      serializer.DeserializeUnnamedObject(reader, nullptr);
      reader.SetPosition(0);
      serializer.DeserializeUnnamedObject(reader, &cupboard);
    } catch (const DamagedSave&) {
      ++refused;
    }
  }
  // Not all damage can be noticed, since a changed number is still a number. More than half of the
  // 10000 rounds have to be refused, though, or the checks in the reader have become too weak.
  EXPECT_GT(refused, 5000);
}

class SavedApp : public PlayedRoom, public testing::WithParamInterface<std::string> {
 protected:
  SavedApp() : PlayedRoom(1600, 900, GetParam()) {}
};

// Every component of a whole app, as it has been set up there, is the same in a new object.
TEST_P(SavedApp, ComesBackAsItWas) {
  // They enter their states again when all of a save is there.
  for (auto& machine : Scene::Current().FindAll<StateMachine>()) machine->SetEnabled(false);
  // Pairs each saved component with the new one that is to become the same. The order is that of
  // the walk through the tree, and saved[i] below belongs to twins[i].
  std::vector<std::pair<const Component*, Component*>> twins;
  std::unordered_map<int32_t, int32_t> ids;  // 0 for what isn't saved
  // Done before any twin exists, so the map holds the ids of the app's own components and none of
  // the new ones.
  for (auto& component : Scene::Current().FindAll<Component>(true)) ids[component->InstanceId()] = 0;
  // Calls itself through the parameter self, since a lambda has no name to call itself by. It adds
  // twins for the components first and then goes down to the children.
  auto makeTwin = [&](auto& self, const SceneObject& object, SceneObject& twin) -> void {
    for (auto& component : object.Components()) {
      const ClassInfo& type = component->Class();
      if (!ReflectionExtensions::GetSerializer(type)) continue;
      auto* picture = FromObject<SpriteRenderer>(component.get()).Get();
      if (picture && picture->sprite && Resources::NumberOf(*picture->sprite) == 0) continue;  // made by the game
      // An object has its transform from the start, so the twin's own is taken instead of adding
      // another.
      bool isPlace = &type == &ClassTable<Transform>::info;
      twins.push_back({component.get(), isPlace ? &twin.transform : &twin.AddComponent(type)});
    }
    for (Transform* child : object.transform.Children()) {
      // A child marked as neverSaved is left out with all that lies below it; its components keep
      // the 0 in ids.
      if (child->object.DoNotSave() != neverSaved)
        self(self, child->object, SceneObject::CreateInactive(child->object.name, &twin.transform));
    }
  };
  // The roots are copied first, because the twins made without a parent would otherwise change the
  // list while it is being walked.
  std::vector<Transform*> roots;
  for (Transform* root : Scene::Current().Roots()) roots.push_back(root);
  for (Transform* root : roots) makeTwin(makeTwin, root->object, SceneObject::CreateInactive("Twin"));

  // All twins are registered before the first one is restored. Components refer to each other in
  // both directions, so no order of restoring would do if each were registered just before its
  // turn.
  for (auto& [component, twin] : twins) {
    ComponentDictionary::AddComponentReference(component->InstanceId(), *twin);
    ids[component->InstanceId()] = twin->InstanceId();
  }
  // All records are taken before anything is restored, so that no record can already show an
  // effect of the restoring.
  std::vector<std::string> saved;
  for (auto& [component, twin] : twins) saved.push_back(SavedComponents::Save(*component));
  for (size_t i = 0; i < twins.size(); ++i) SavedComponents::Restore(saved[i], *twins[i].second);
  TYSharing::Instance().onAfterLoad();  // machines find what lies in other rooms
  // Collects all differences in one text, so a failing app lists every component concerned and not
  // just the first.
  std::string differing;
  for (size_t i = 0; i < twins.size(); ++i) {
    auto& [component, twin] = twins[i];
    std::string before = saved[i], after = SavedComponents::Save(*twin);
    // What referred to a component refers to its twin.
    for (size_t place = 0; place + 4 <= std::min(before.size(), after.size()); ++place) {
      // Goes byte by byte, since an id may begin anywhere in a record, and copies with memcpy
      // because such places aren't aligned. If id 12 has twin 90, a 12 that became 90 is made
      // equal, while a 12 that became 91 stays and is reported. For what isn't saved the twin is
      // 0, so there a reference must have become empty.
      int32_t id, twinId;
      std::memcpy(&id, &before[place], sizeof id);
      std::memcpy(&twinId, &after[place], sizeof twinId);
      auto known = ids.find(id);
      if (known != ids.end() && known->second == twinId) std::memcpy(&before[place], &twinId, sizeof id);
    }
    if (before == after) continue;
    // With both ends given, mismatch stops at the end of the shorter record, so a difference in
    // length alone is reported there. The place is a position in bytes, and up to 32 bytes from
    // there on are shown.
    size_t place = std::mismatch(before.begin(), before.end(), after.begin(), after.end()).first - before.begin();
    differing += Text(component->object.Path(), " ", component->Class().ShortName(), " ", place, ": ",
                      Hex(before.substr(place, 32)), " ", Hex(after.substr(place, 32)), "\n");
  }
  EXPECT_EQ(differing, "");
  // This fixture has no destructor that does it, and the entries point to components of a scene
  // that goes away.
  ComponentDictionary::Clear();
}

// What a room's record lists, and what it is said to list, must be the same, or an old one would lose what is there.
TEST_P(SavedApp, ListsTheThingsOfItsRooms) {
  for (auto& room : Scene::Current().FindAll<Core::TYRoom>(true)) {
    if (!room->SaveHierarchy) continue;
    SerializationWriter writer;
    SceneObjectWrapperSerializer::Serialize(writer, *room->SaveHierarchy);
    std::vector<int32_t> saved;
    auto& identifier = SceneObject::CreateInactive("Stranger").AddComponent<TYIdentifier>();
    // The callback takes nothing from the record. It notes the ID that stands in the identifier at
    // each call, and the list must then equal NumbersBelow in content and in order.
    SceneObjectWrapperSerializer(writer.Bytes()).Without(identifier, [&] {
      saved.push_back(identifier.ID);
      return false;
    });
    EXPECT_EQ(SceneObjectWrapperSerializer::NumbersBelow(*room->SaveHierarchy), saved) << room->object.name;
  }
}

// It would be there until the first restart. A TYEInstantiateParticleSystem makes one that comes back.
TEST_P(SavedApp, HasNoBareEffectAmongItsSavedThings) {
  for (auto& room : Scene::Current().FindAll<Core::TYRoom>(true)) {
    if (!room->SaveHierarchy) continue;
    for (auto& effect : room->SaveHierarchy->GetComponentsBelow<ParticleSystem>(true)) {
      // Goes from the effect up through all its parents. One object on the way that is neverSaved
      // is enough, because whatever lies below it isn't saved either.
      bool isMadeAnew = false;
      for (Ref<Transform> place = effect->transform; place; place = place->Parent())
        isMadeAnew |= place->object.DoNotSave() == neverSaved;
      EXPECT_TRUE(isMadeAnew) << Text(room->object.name, ": ", effect->transform.Parent()->object.name, "/", *effect);
    }
  }
}
INSTANTIATE_TEST_SUITE_P(Apps, SavedApp, testing::ValuesIn(AllApps()), [](auto& info) {
  // GoogleTest takes only letters, digits and underscores in the names of parameters, so "one-app"
  // becomes "one_app". Two apps that differ in nothing but this sign would get the same name,
  // which is refused.
  std::string name(info.param);
  std::ranges::replace(name, '-', '_');
  return name;
});

}
