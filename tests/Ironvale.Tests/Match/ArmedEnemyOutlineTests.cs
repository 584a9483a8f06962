/*
 * Checks which units wear the red outline of enemies. A level or a match has to be started first,
 * because it brings the tanks, and the helpers place soldiers and launchers relative to one of
 * them. After a unit is placed the game loop runs briefly so that outlines can follow, and IsRed
 * then reads the state of the outline.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Equipment;
using Ironvale.Content.Soldiers;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

public class ArmedEnemyOutlineTests : MatchTest
{
    /// <summary>The robbers of this level get out of helicopters.</summary>
    [Fact]
    public void Soldiers_whom_a_transport_brings_into_a_level_have_the_outline_of_enemies()
    {
        StartLevel("DRY_WELLS", seed: 1);
        StepUntil(static () => Soldier.s_Soldiers.Exists(static one => one.Object.ActiveInTree), 40);
        // StepUntil ends as soon as a soldier is active, so one further step lets the outline
        // follow before it is read.
        GameLoop.Step();
        Assert.All(Soldier.s_Soldiers.FindAll(static one => one.Object.ActiveInTree), static one => Assert.True(IsRed(one.Object)));
    }

    [Fact]
    public void In_a_battle_armed_enemies_have_a_red_outline_until_they_die_and_revellers_and_own_equipment_have_none()
    {
        StartMatch("FreeForAll");
        var raider = PlaceSoldier(SoldierType.Terrorist);
        var recruit = PlaceSoldier(SoldierType.Military);
        var reveller = PlaceSoldier(SoldierType.Celebration);
        var own = PlaceLauncher(Own);
        var others = PlaceLauncher(Bots.First());
        GameLoop.StepFor(0.1);
        Assert.Equal(
            (true, true, false, false, true), (IsRed(raider), IsRed(recruit), IsRed(reveller), IsRed(own), IsRed(others)));
        // The damage is far beyond the health of a soldier, so this one hit kills.
        raider.Require<HealthCustom>().TakeDamage(1e6f, Own.m_Instance, Weapon.TankShell);
        GameLoop.StepFor(0.1);
        Assert.False(IsRed(raider));
    }

    /// <summary>
    /// A missing or stopped outline counts as not red, and so does a running one of another colour.
    /// </summary>
    private static bool IsRed(SceneObject unit) =>
        unit.Get<ModelOutline>() is { IsRunning: true } outline && outline.Colour == OwnTankMark.Enemy;

    private static SceneObject PlaceSoldier(SoldierType kind) => NetworkSpawnSoldierAtPoint.Spawn(
        Infantryman.Template, false, kind, default, Weapon.randomForSoldier, 0, Soldier.SoldierState.Hold, null,
        Own.m_Instance.Position + Vector3.UnitX * 8, Quaternion.Identity, null, default).Object;

    private static SceneObject PlaceLauncher(TankManager owner)
    {
        var launcher = Pool.Require(Util.k_Pool).Take(RocketLauncher.Small, owner.m_Instance.Position + Vector3.UnitZ * 8);
        // The launcher gets its owner before it is spawned, and this owner decides whether it
        // counts as hostile.
        launcher.Require<IOwner>().SetLeader(owner.m_Instance);
        NetServer.Spawn(launcher);
        return launcher;
    }
}
