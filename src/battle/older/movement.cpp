/*
 * Moves planes and ships, frame by frame. Those that are steered keep pitch, yaw and roll in three
 * matrices: SetTargetPosition works out the angles still missing, SetRotation turns the matrices
 * towards them, and Fly, called from Move, brings the result to the transform and takes the step.
 * Yaw is not steered directly but follows from the bank, so a craft has to roll before it turns.
 * Limits and rates come from GetHandling, which the subclasses adapt. Another player's plane is
 * instead drawn towards the last place reported for it. Initialize must run before the rest, and
 * each version calls its base first.
 */
#include "movement.h"
#include "app/k7dazi_mgr.h"
#include "app/option_value_mgr.h"
#include "battle/units/unit_main_player.h"
#include "core/dice.h"
#include "core/numbers.h"
#include "geometry.h"
#include "impacts.h"
#include "records/battle_participants.h"
#include "state/user_data.h"
#include "tables/enums.h"
#include "tables/global_value.h"

namespace KVR7 {

void Move_Base::SetUnit(Unit_Base* pTheUnit) { m_pUnit_Base = pTheUnit; }

// Acts only on a change, so repeating the same value does not disturb a target acceleration set
// elsewhere.
void Move_Base::SetBoost(bool bTheValue) {
    if (std::exchange(m_bDoBoost, bTheValue) != bTheValue) m_fTargetAccel = bTheValue ? 2 : 1;
}

// Level however the plane is banked, as it stands at right angles to kUp.
vec3 Move_Base::m_vSide() const { return Normalized(glm::cross(kUp, forward())); }
// The up direction that the plane would have at this pitch without any bank; GetBankAngle measures
// against it.
vec3 Move_Base::m_vCross() const { return Normalized(glm::cross(forward(), m_vSide())); }
// Cuts towards zero after six decimals, so errors below a millionth become 0 and cause no further
// turning.
float Move_Base::FloatRound(float fValue) { return float(Trunc(fValue * 1'000'000)) * 0.000001f; }

// -- All that flies

Move_Flying::Handling Move_Flying::GetHandling() const {
    return {.m_fYawRotateSpeed = 1.2f,
            .m_fSpeedLowerLimit = GlobalValue::fPlayer_SpeedLowerLimit,
            .m_fSpeedUpperLimit = GlobalValue::fPlayer_SpeedUpperLimit,
            .m_fBasicSpeedWeight = GlobalValue::fPlayer_BasicSpeedWeight,
            .m_fAddedSpeedWeight = GlobalValue::fPlayer_AddedSpeedWeight,
            .m_fTurningWeight = GlobalValue::fPlayer_TurningWeight,
            .m_fTurningSpeedMin = GlobalValue::fPlayer_TurningSpeedMin,
            .m_fTurningSpeedMax = GlobalValue::fPlayer_TurningSpeedMax};
}

void Move_Flying::Initialize(float fTheSpeed, float fTheTurning) {
    Move_Base::Initialize(fTheSpeed, fTheTurning);
    m_vMoveDirection = forward();
}

// Splits the speed at the upper limit, so that the excess can have a weight of its own. With
// limits of 50 and 100, 130 becomes 100 basic and 30 added, while 20 is raised to 50 with nothing
// added.
void Move_Flying::SetSpeed(float fTheSpeed) {
    const auto handling = GetHandling();
    m_fBasicSpeed = std::min(std::max(fTheSpeed, handling.m_fSpeedLowerLimit), handling.m_fSpeedUpperLimit);
    m_fAddedSpeed = std::max(fTheSpeed - handling.m_fSpeedUpperLimit, 0.f);
}

// With weights of 0.02 and 0.01, 100 basic and 30 added give 2 + 0.3 = 2.3.
float Move_Flying::GetWeightedSpeed() const {
    const auto handling = GetHandling();
    return m_fBasicSpeed * handling.m_fBasicSpeedWeight + m_fAddedSpeed * handling.m_fAddedSpeedWeight;
}

// The factor is applied before the limits, so it cannot push the turning out of its range.
float Move_Flying::GetWeightedTurning(float fFactor) const {
    const auto handling = GetHandling();
    const float fTurning = m_fBasicTurning * handling.m_fTurningWeight * fFactor;
    return std::min(std::max(fTurning, handling.m_fTurningSpeedMin), handling.m_fTurningSpeedMax);
}

// In radians, and negative while right() points below the horizon. TurnByBank and RollTowards rely
// on this sign.
float Move_Flying::GetBankAngle() const {
    const vec3 level = m_vCross();
    return AngleBetween(up(), level) * (glm::dot(level, right()) < 0 ? -1 : 1);
}

// -- Another player's plane

void Move_Player::Initialize(float fTheSpeed, float fTheTurning) {
    Move_Flying::Initialize(fTheSpeed, fTheTurning);
    m_fFollowSpeed = GetWeightedSpeed();
    m_fFollowTurning = GetWeightedTurning(1);
}

// A missing report changes nothing. Each one that arrives allows a new second for reaching its
// place.
void Move_Player::SetFollowInfo(const Ptr<_MovingInfo>& info) {
    if (!info) return;
    m_vFollowPos = {info->fPosX, info->fPosY, info->fPosZ};
    m_qFollowRotation = {info->fRotW, info->fRotX, info->fRotY, info->fRotZ};
    m_fFollowSpeed = info->fSpeed;
    m_fBaseTime = 1;
}

void Move_Player::Move() {
    Drift();
    m_fBaseTime -= dt();
    // The share of the way to cover in this frame grows as the time runs out: with frames of 0.1
    // it is 0.1 / 0.9 = 0.11 at first, then 0.1 / 0.8 = 0.125.
    m_fLerpTime = m_fBaseTime > 0 ? FloatRound(dt() / m_fBaseTime) : 1;
    HorizontalRotation();
    position(position() + GetStep());
    // The time is up. Without a newer report the plane flies on by its own step and is not pulled
    // back to the old place.
    if (m_fLerpTime >= 1) return;

    position(Lerp(position(), m_vFollowPos, m_fLerpTime));
    // q and -q are the same rotation; the one on the near side keeps the blend from going the long
    // way round.
    const quat nearer = glm::dot(rotation(), m_qFollowRotation) < 0 ? -m_qFollowRotation : m_qFollowRotation;
    // A linear blend of two quaternions is shorter than 1, so it has to be normalized before it
    // can serve as a rotation.
    rotation(glm::normalize(glm::lerp(rotation(), nearer, m_fLerpTime)));
}

// Between two reports a banked plane goes on turning.
void Move_Player::HorizontalRotation() {
    const float fYaw =
        GetBankAngle() * m_fFollowTurning * dt() * GetHandling().m_fYawRotateSpeed * (m_bDoBoost ? 0.5f : 1);
    // Turns the rotation that is followed, not the plane, which Move then blends towards it.
    // Multiplied from the right, the turn is about the reported plane's own up axis.
    if (std::abs(fYaw) > 0.001f) m_qFollowRotation *= glm::angleAxis(-fYaw, kUp);
}

// -- All that is steered

void Move_RotationMatrix::Initialize(float fTheSpeed, float fTheTurning) {
    Move_Flying::Initialize(fTheSpeed, fTheTurning);
    SetRotationCurrent();
}

float Move_RotationMatrix::m_fSpeed() const { return GetWeightedSpeed() * m_fAccel * (m_pUnit_Base ? 0.75f : 1); }

// Splits the present rotation into one matrix for each axis; multiplying by an axis keeps just
// that angle. It is needed after the rotation was set from outside, as steering goes on from these
// matrices.
void Move_RotationMatrix::SetRotationCurrent() {
    const vec3 degrees = EulerAngles(rotation());
    m_matPitch = MatrixFromQuaternion(Euler(degrees * kRight));
    m_matYaw = MatrixFromQuaternion(Euler(degrees * kUp));
    m_matRoll = MatrixFromQuaternion(Euler(degrees * kForward));
}

// An angle is left unset when the nose is close enough, that is, when the cosine reaches the
// handling's threshold. Vertical is positive for nose down, horizontal for a turn towards m_vSide.
Move_RotationMatrix::Demand Move_RotationMatrix::GetDemand() const {
    const auto handling = GetHandling();
    const vec3 nose = forward(), way = Normalized(m_vTargetPos - position());
    Demand demand;
    // Only the height is taken from the way to the target; x and z stay the nose's own, so that a
    // target off to the side does not count as a pitch error.
    if (const vec3 slope = Normalized({nose.x, way.y, nose.z}); glm::dot(nose, slope) < handling.m_fChasePitchAngle)
        demand.fVertical = AngleBetween(nose, slope) * (nose.y < slope.y ? -1 : 1);
    // Both directions are laid flat, so that pitch does not enter into the turn.
    const vec3 heading = Normalized(Flattened(nose)), course = Normalized(Flattened(way));
    if (glm::dot(heading, course) < handling.m_fChaseYawAngle)
        demand.fHorizontal = AngleBetween(heading, course) * (glm::cross(heading, course).y < 0 ? -1 : 1);
    return demand;
}

void Move_RotationMatrix::SetTargetPosition(vec3 vTheTargetPos) {
    m_vTargetPos = vTheTargetPos;
    const auto [fVertical, fHorizontal] = GetDemand();
    // Set after GetDemand, because the hero's GetHandling reads both flags when it gives the
    // thresholds.
    m_bChasePitchRotation = fVertical.has_value();
    m_bChaseYawRotation = fHorizontal.has_value();
    SetRotation(fVertical.value_or(0), fHorizontal.value_or(0));
}

// The caller picks the side: only the size of the horizontal angle is used, so the craft may go
// the long way round. The chase flags stay as they were.
void Move_RotationMatrix::SetTargetPosition(vec3 vTheTargetPos, bool bTheLeftTurn) {
    m_vTargetPos = vTheTargetPos;
    const auto [fVertical, fHorizontal] = GetDemand();
    SetRotation(fVertical.value_or(0), std::abs(fHorizontal.value_or(0)) * (bTheLeftTurn ? -1 : 1));
}

void Move_RotationMatrix::SetRotation(float fVertical, float fHorizontal) {
    VerticalRotation(fVertical);
    HorizontalRotation(fHorizontal);
}

// Steps up to fLeast are dropped, so that a craft almost on course does not tremble. The new turn
// is multiplied in front of what the matrix already holds.
void Move_RotationMatrix::Turn(mat4& matrix, vec3 axis, float fAngle, float fLeast) {
    if (std::abs(fAngle) > fLeast)
        matrix = MatrixFromQuaternion(glm::angleAxis(fAngle, axis) * QuaternionFromMatrix(matrix));
}
// Closes a share of the error in each frame, so it slows down near the goal: an error of 0.5 at
// speed 1.1 and rate 1 gives a step of 0.011 in a frame of 0.02 seconds.
void Move_RotationMatrix::PitchTowards(float fNoseDown, float fRate, float fLeast) {
    const float fError = FloatRound(fNoseDown - NoseDownAngle(forward()));
    Turn(m_matPitch, kRight, fError * GetHandling().m_fPitchRotateSpeed * fRate * dt(), fLeast);
}
// The minus makes the craft turn towards its lower wing. A level craft has a bank of 0 and keeps
// its heading.
void Move_RotationMatrix::TurnByBank(float fRate, float fLeast) {
    Turn(m_matYaw, kUp, -GetBankAngle() * GetHandling().m_fYawRotateSpeed * fRate * dt(), fLeast);
}
// The error vanishes when the bank equals minus fHorizontal times the limit: 0.5 with a limit of 1
// rolls to -0.5, which TurnByBank answers with a turn towards m_vSide.
void Move_RotationMatrix::RollTowards(float fHorizontal, float fRate, float fLeast) {
    const auto handling = GetHandling();
    const float fError = FloatRound(-GetBankAngle() - fHorizontal * handling.m_fRollLimitValue);
    Turn(m_matRoll, kForward, fError * handling.m_fRollRotateSpeed * fRate * dt(), fLeast);
}

// fPull is handed to Drift, while fPace stretches nothing but the step.
void Move_RotationMatrix::Fly(float fPull, float fPace) {
    Drift(fPull);
    rotation(m_qMoveDirection());
    position(position() + GetStep() * fPace);
}

// -- The hero's plane

Move_Flying::Handling Move_MainPlayer::GetHandling() const {
    auto handling = Move_Flying::GetHandling();
    handling.m_fPitchRotateSpeed = 1.1f;
    handling.m_fRollRotateSpeed = 2;
    handling.m_fPitchLimitValue = 0.9f;
    handling.m_fRollLimitValue = 1;
    handling.m_fChasePitchAngle = m_bChasePitchRotation ? 0.98f : 0.999f;
    handling.m_fChaseYawAngle = m_bChaseYawRotation ? 0.98f : 0.999f;
    return handling;
}

void Move_MainPlayer::Initialize(float fTheSpeed, float fTheTurning) {
    Move_RotationMatrix::Initialize(fTheSpeed, fTheTurning);
    // Starts at double speed with a target of 1; Move takes off 10 a second, so the push is gone
    // after about 0.1 seconds.
    m_fAccel = 2;
    m_fTargetAccel = 1;
    m_bDoBoost = false;
}

void Move_MainPlayer::SetRotationCurrent() {
    Move_RotationMatrix::SetRotationCurrent();
    // Without leveling this value is the pitch being held. It must start from the real nose, or
    // the plane would swing back to the pitch it held before.
    if (!OptionValueMgr::bControlLeveling()) m_fVerticalValue = NoseDownAngle(forward());
}

float Move_MainPlayer::m_fSpeed() const {
    return Move_RotationMatrix::m_fSpeed()
           * Unit_MainPlayer::GetSubOptValue(m_bDoBoost ? IDX_ITEMSUBOPT::ACCELERATION_BUFF
                                                        : IDX_ITEMSUBOPT::SPEED_BUF);
}

// Gentle up to the boundary, where it has that value, and from there straight on to 1.
float Move_MainPlayer::Shape(float fInput, float fBoundary, float fBoundaryValue) {
    // With a boundary of 0.4 worth 0.2, an input of 0.2 gives 0.1 and one of 0.7 gives 0.2 + 0.3 /
    // 0.6 * 0.8 = 0.6. The boundary must lie between 0 and 1, exclusive, since both parts divide
    // by it. Inputs beyond 1 give more than 1, so the callers clamp afterwards.
    const float fBeyond = std::abs(fInput) - fBoundary;
    if (fBeyond <= 0) return FloatRound(fInput / fBoundary * fBoundaryValue);
    return std::copysign(fBoundaryValue + FloatRound(fBeyond / (1 - fBoundary) * (1 - fBoundaryValue)), fInput);
}

float Move_MainPlayer::GetControlWeight() { return OptionValueMgr::bControlJoyStick() ? 1 : m_fTiltWeight; }

void Move_MainPlayer::VerticalRotation(float fVertical) {
    const float fLimit = GetHandling().m_fPitchLimitValue, fValue = GlobalValue::fControl_Vertical_Boundary_Value;
    // Tilting has a boundary for each direction, the lower one stored as a negative number. The
    // stick is shaped only while the player steers: when following a target the value is an angle
    // from GetDemand and has to stay as it is.
    if (!OptionValueMgr::bControlJoyStick())
        fVertical = Shape(fVertical, fVertical > 0 ? m_fTilt_Z_BoundaryUpper : -m_fTilt_Z_BoundaryLower, fValue);
    else if (!m_bIsFollowTarget)
        fVertical = Shape(fVertical, GlobalValue::fControl_Vertical_Boundary, fValue);
    fVertical = std::clamp(fVertical, -fLimit, fLimit);

    // With leveling the input is the pitch itself, and letting go brings the nose back to the
    // horizon. Without it the input is a speed that adds up, and letting go holds the pitch: 0.9
    // in a frame of 0.05 seconds adds 0.9 * 0.05 * 1.6 = 0.072.
    if (!OptionValueMgr::bControlLeveling()) {
        const float fChange = std::clamp(fVertical * dt() * (std::abs(fVertical) < 0.5f ? 1 : 1.6f), -0.1f, 0.1f);
        fVertical = m_fVerticalValue = std::clamp(m_fVerticalValue + fChange, -fLimit, fLimit);
    }
    const float fBonus = Unit_MainPlayer::GetSubOptValue(IDX_ITEMSUBOPT::TURNING_BUFF);
    PitchTowards(fVertical, GetControlWeight() * (m_bDoBoost ? 0.7f : 1) * fBonus, kLeastStep);
}

void Move_MainPlayer::HorizontalRotation(float fHorizontal) {
    auto* pUser = K7DAziMgr::pUserData();
    // Boosting halves both turning and rolling, except for a user with IsAutoPremium; a missing
    // user counts as one without it.
    const float fAgility = m_bDoBoost && !(pUser && pUser->IsAutoPremium()) ? 0.5f : 1;
    TurnByBank(m_fTurning() * GetControlWeight() * fAgility, kLeastStep);

    if (!m_bIsFollowTarget)
        fHorizontal = Shape(fHorizontal, GlobalValue::fControl_Horizontal_Boundary,
                            GlobalValue::fControl_Horizontal_Boundary_Value);
    const float fLimit = GetHandling().m_fRollLimitValue;
    RollTowards(std::clamp(fHorizontal, -fLimit, fLimit), fAgility, kLeastStep);
}

void Move_MainPlayer::Move() {
    // Goes towards the target by at most 10 a second and cannot overshoot: from 1 to 2 takes five
    // frames of 0.02 seconds.
    m_fAccel = std::clamp(m_fTargetAccel, m_fAccel - 10 * dt(), m_fAccel + 10 * dt());
    Fly();
}

// -- The computer's planes and ships

void Move_Npc::Initialize(float fTheSpeed, float fTheTurning) {
    Move_RotationMatrix::Initialize(fTheSpeed, fTheTurning);
    m_fAccel = m_fTargetAccel = 1;
}

// The seeds are rolled once and kept, so a plane flies in the same manner from frame to frame
// while differing a little from its neighbours.
void Move_Npc_Airplane::Initialize(float fTheSpeed, float fTheTurning) {
    Move_Npc::Initialize(fTheSpeed, fTheTurning);
    auto& dice = Dice::Battle();
    m_fRandomSeed_SpeedWeight = dice.RollFloat(0.8f, 1);
    m_fRandomSeed_Angle = dice.RollFloat(0.9f, 1);
    m_fRandomSeed_LimitValue = dice.RollFloat(1, 1.2f);
    m_fRandomSeed_RotateSpeed = dice.RollFloat(0.9f, 1);
    m_fRandomSeed_TurningLimit = dice.RollFloat(0.9f, 1);
}

Move_Flying::Handling Move_Npc_Airplane::GetHandling() const {
    auto handling = Move_Flying::GetHandling();
    handling.m_fPitchRotateSpeed = handling.m_fRollRotateSpeed = m_fRandomSeed_RotateSpeed;
    handling.m_fYawRotateSpeed = m_fRandomSeed_RotateSpeed * 0.8f;
    handling.m_fBasicSpeedWeight *= m_fRandomSeed_SpeedWeight;
    handling.m_fAddedSpeedWeight *= m_fRandomSeed_SpeedWeight;
    // Both ends are scaled by the same seed, which keeps the lower one below the upper.
    handling.m_fTurningSpeedMin *= m_fRandomSeed_TurningLimit;
    handling.m_fTurningSpeedMax *= m_fRandomSeed_TurningLimit;
    handling.m_fPitchLimitValue = m_fRandomSeed_LimitValue * 0.7f;
    handling.m_fRollLimitValue = m_fRandomSeed_LimitValue * 0.75f;
    // The cosine lies between 0.891 and 0.99, so a plane starts to correct its course when it is
    // off by about 8 to 27 degrees, depending on its seed.
    handling.m_fChasePitchAngle = handling.m_fChaseYawAngle = m_fRandomSeed_Angle * 0.99f;
    return handling;
}

// It asks for a little more than the way to its target.
void Move_Npc_Airplane::VerticalRotation(float fVertical) {
    const float fLimit = GetHandling().m_fPitchLimitValue, fAsked = std::abs(fVertical);
    // With a limit of 0.7 and a frame of 0.02 seconds, 0.3 becomes 0.328. Next to no demand
    // becomes exactly 0, which levels the nose, and the limit caps the rest. The sign is put back
    // below.
    const float fSteepness = fAsked <= kLeastStep ? 0 : std::min(fAsked + 2 * fLimit * dt(), fLimit);
    PitchTowards(std::copysign(fSteepness, fVertical), 1, 0.001f);
}

void Move_Npc_Airplane::HorizontalRotation(float fHorizontal) {
    TurnByBank(m_fTurning(), kLeastStep);
    RollTowards(fHorizontal, 1, kLeastStep);
}

void Move_Npc_Ship::Initialize(float fTheSpeed, float fTheTurning) {
    Move_Npc::Initialize(fTheSpeed, fTheTurning);
    m_bTurning = false;
    auto& dice = Dice::Battle();
    m_fRandomSeed_SpeedWeight = dice.RollFloat(0.9f, 1.1f);
    // Kept this narrow so that, times 0.99, the threshold stays below 1; no cosine could reach a
    // greater one, and the ship would be correcting its course without end.
    m_fRandomSeed_Angle = dice.RollFloat(0.995f, 1.005f);
    m_fRandomSeed_LimitValue = dice.RollFloat(1, 1.2f);
    m_fRandomSeed_RotateSpeed = dice.RollFloat(0.95f, 1.05f);
}

Move_Flying::Handling Move_Npc_Ship::GetHandling() const {
    // Built from nothing instead of from the planes' values, so fields not named here keep their
    // defaults. Speeds from 50 to 100 become 1 to 2 before the seed.
    return {.m_fYawRotateSpeed = m_fRandomSeed_RotateSpeed * 0.8f,
            .m_fRollRotateSpeed = m_fRandomSeed_RotateSpeed,
            .m_fSpeedLowerLimit = 50,
            .m_fSpeedUpperLimit = 100,
            .m_fBasicSpeedWeight = m_fRandomSeed_SpeedWeight * 0.02f,
            .m_fAddedSpeedWeight = m_fRandomSeed_SpeedWeight * 0.01f,
            .m_fRollLimitValue = m_fRandomSeed_LimitValue * 0.2f,
            .m_fChaseYawAngle = m_fRandomSeed_Angle * 0.99f};
}

void Move_Npc_Ship::HorizontalRotation(float fHorizontal) {
    TurnByBank(1, kLeastStep);
    // Any bank at all counts as turning. Move reads the flag, so steering has to come first for it
    // to be up to date.
    m_bTurning = GetBankAngle() != 0;
    RollTowards(fHorizontal, 1, kLeastStep);
}

void Move_Npc_Ship::Move() {
    // While turning, the ship hands Drift half the pull; its step is three times the usual one.
    Fly(m_bTurning ? 0.5f : 1, 3);
    // Searches from 200 above the ship to 200 below it, so it finds the surface even when the ship
    // has sunk under it. Only the height is replaced; if nothing is found, the height from Fly
    // stays.
    if (auto ground = FindGround({position() + kUp * 200.f, -kUp}, 400))
        position({position().x, ground.at.y, position().z});
}
}
