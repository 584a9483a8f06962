using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Input;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Objects;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.Bench.Matches;

/// <summary>
/// An experienced player: drives to the targets of a campaign level, or else to the nearest enemy and around it, aims with a
/// slightly unsteady hand, fires after a reaction time, and fetches coins nearby.
/// </summary>
/// <param name="seed">The seed of the random numbers.</param>
/// <param name="error">The largest error in aiming, in degrees.</param>
/// <param name="reactionTime">The reaction time in seconds.</param>
/// <param name="coinDistance">The distance in metres within which the player fetches coins.</param>
internal sealed class ScriptedPlayer(int seed, float error, float reactionTime, float coinDistance) : PadPlayer
{
    private const float ViewDistance = 38;
    private const float FightingDistance = 16;

    private readonly RandomSource random = new(seed);
    private SceneObject? enemy;
    private double thoughtAt = double.NegativeInfinity;
    private double movedHandAt = double.NegativeInfinity;
    private double onTargetSince = double.PositiveInfinity;
    private float beside;
    private float aside;

    protected override void Play(TankManager own)
    {
        if (Clock.HasPassed(thoughtAt, 0.5))
            Think(own);
        if (Clock.HasPassed(movedHandAt, 0.3))
        {
            movedHandAt = Clock.GameTime;
            beside = random.Between(-error, error);
        }
        Steer(own);
        Aim(own);
    }

    private void Think(TankManager own)
    {
        thoughtAt = Clock.GameTime;
        aside = random.Fraction() < 0.2f ? -MathF.Sign(aside + 0.001f) : aside;
        var near = Enemies(own).ToList();
        enemy = near.Find(foe => IsWanted(foe) && Vector3.Distance(foe.Position, own.m_Instance.Position) < ViewDistance)
            ?? near.FirstOrDefault();
    }

    /// <summary>Whether an enemy is a target of the campaign level that is played.</summary>
    private static bool IsWanted(SceneObject foe) =>
        MissionMark.s_List.Exists(mark => mark.Targets.Exists(target => target.Object == foe));

    private static bool Fights([NotNullWhen(true)] SceneObject? foe) => foe is { ActiveInTree: true }
        && foe.Get<IHealth>()?.IsDeath() == false;

    private void Steer(TankManager own)
    {
        var place = own.m_Instance.Position;
        if (LeftPost() is { } post)
            Drive(place, post);
        else if (CoinParty.FindCoin(place, coinDistance) is { } coin)
            Drive(place, coin);
        else if (Mission is { } mission && (!Fights(enemy) || Vector3.Distance(enemy.Position, place) > FightingDistance))
            Drive(place, mission);
        else if (!Fights(enemy))
            Push(PadStick.Left, default);
        else if (Vector3.Distance(enemy.Position, place) > FightingDistance)
            Drive(place, enemy.Position);
        else
            Push(PadStick.Left, Vector3.Cross(enemy.Position - place, Vector3.UnitY) * (aside == 0 ? aside = 1 : aside));
    }

    private void Aim(TankManager own)
    {
        var place = own.m_Instance.Position;
        if (!Fights(enemy) || Vector3.Distance(enemy.Position, place) > ViewDistance)
        {
            Push(PadStick.Right, default);
            Pull(false);
            return;
        }
        var distance = Vector3.Distance(enemy.Position, place);
        var way = enemy.Position + (enemy.Get<ISpeed>()?.currentSpeed ?? default) * (distance / 40) - place;
        way = Vector3.Transform(way, Rotations.FromEuler(0, beside, 0));
        Push(PadStick.Right, way);
        var gun = own.m_Shooting!.turret ?? own.m_Instance;
        if (Rotations.Angle(gun.Forward with { Y = 0 }, way with { Y = 0 }) > 8)
            onTargetSince = double.PositiveInfinity;
        else if (double.IsPositiveInfinity(onTargetSince))
            onTargetSince = Clock.GameTime;
        // A longer press fires farther.
        var press = Math.Clamp((distance - 10) / 25, 0.05, 1) * own.m_Shooting.maxChargeTime;
        if (Pulls && Clock.HasPassed(PulledAt, press))
            Pull(false);
        else if (!Pulls && own.m_Shooting.canFire && Clock.HasPassed(onTargetSince, reactionTime))
            Pull(true);
    }
}
