using System.Numerics;
using Ironvale.Combat.Items;
using Ironvale.Engine.Input;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Objects;
using Ironvale.Match;
using Ironvale.Match.Rules;

namespace Ironvale.Bench.Matches;

/// <summary>
/// A middling player with a pad: drives at the nearest enemy, then about him, aims with a hand that is never quite still, is late
/// to pull the trigger, and fetches coins that lie near.
/// </summary>
internal sealed class ScriptedPlayer(int seed) : PadPlayer
{
    private const float ViewDistance = 38;
    private const float FightingDistance = 16;
    private const float CoinDistance = 18;
    private const float ReactionTime = 0.35f;

    private readonly RandomSource random = new(seed);
    private TankManager? enemy;
    private double thoughtAt = double.NegativeInfinity;
    private double movedHandAt = double.NegativeInfinity;
    private double onTargetSince = double.PositiveInfinity;
    private float error;
    private float aside;

    protected override void Play(TankManager own)
    {
        if (Clock.HasPassed(thoughtAt, 0.5))
            Think(own);
        if (Clock.HasPassed(movedHandAt, 0.3))
        {
            movedHandAt = Clock.GameTime;
            error = random.Between(-5, 5);
        }
        Steer(own);
        Aim(own);
    }

    private void Think(TankManager own)
    {
        thoughtAt = Clock.GameTime;
        aside = random.Fraction() < 0.2f ? -MathF.Sign(aside + 0.001f) : aside;
        enemy = GameManager.s_Tanks.Where(tank => tank != own && tank.IsAlive && !AreFriends(own, tank))
            .MinBy(tank => Vector3.DistanceSquared(tank.m_Instance.Position, own.m_Instance.Position));
    }

    private static bool AreFriends(TankManager own, TankManager other) => GameManager.Instance!.rulesProcessor is TeamDeathmatch
        && own.m_PlayerIdentity!.m_Color.Value == other.m_PlayerIdentity!.m_Color.Value;

    private void Steer(TankManager own)
    {
        var place = own.m_Instance.Position;
        var coins = CoinParty.s_List.Where(static shower => shower.Object.ActiveInTree)
            .Select(static shower => shower.Position).Where(at => Vector3.Distance(at, place) < CoinDistance)
            .OrderBy(at => Vector3.DistanceSquared(at, place)).FirstOrDefault(place);
        if (coins != place && Vector3.Distance(coins, place) > 1.5f)
            Drive(place, coins);
        else if (enemy is not { IsAlive: true } foe)
            Push(PadStick.Left, default);
        else if (Vector3.Distance(foe.m_Instance.Position, place) > FightingDistance)
            Drive(place, foe.m_Instance.Position);
        else
            Push(PadStick.Left, Vector3.Cross(foe.m_Instance.Position - place, Vector3.UnitY) * (aside == 0 ? aside = 1 : aside));
    }

    private void Aim(TankManager own)
    {
        var place = own.m_Instance.Position;
        if (enemy is not { IsAlive: true } foe || Vector3.Distance(foe.m_Instance.Position, place) > ViewDistance)
        {
            Push(PadStick.Right, default);
            Pull(false);
            return;
        }
        var distance = Vector3.Distance(foe.m_Instance.Position, place);
        var way = foe.m_Instance.Position + foe.m_LandVehicle!.currentSpeed * (distance / 40) - place;
        way = Vector3.Transform(way, Rotations.FromEuler(0, error, 0));
        Push(PadStick.Right, way);
        var gun = own.m_Shooting!.turret ?? own.m_Instance;
        if (Rotations.Angle(gun.Forward with { Y = 0 }, way with { Y = 0 }) > 8)
            onTargetSince = double.PositiveInfinity;
        else if (double.IsPositiveInfinity(onTargetSince))
            onTargetSince = Clock.GameTime;
        // Farther shots are pressed longer.
        var press = Math.Clamp((distance - 10) / 25, 0.05, 1) * own.m_Shooting.maxChargeTime;
        if (Pulls && Clock.HasPassed(PulledAt, press))
            Pull(false);
        else if (!Pulls && own.m_Shooting.canFire && Clock.HasPassed(onTargetSince, ReactionTime))
            Pull(true);
    }
}
