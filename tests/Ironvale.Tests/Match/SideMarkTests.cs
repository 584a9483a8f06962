/*
 * Places soldiers, equipment, mines and a gun stand in running matches and checks the outline
 * colour that each one shows to the local player. The helpers put units near the player's tank,
 * the game is stepped for a moment so that the outlines can follow, and FindColour reads the
 * result. Null means that no outline is running. A unit's colour can change during a match, so the
 * tests step and read again after a death or a change of crew.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Mines;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Aircraft;
using Ironvale.Content.Equipment;
using Ironvale.Content.Mines;
using Ironvale.Content.Soldiers;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

public class SideMarkTests : MatchTest
{
    /// <summary>The robbers of this level get out of helicopters.</summary>
    [Fact]
    public void Soldiers_whom_a_transport_brings_into_a_level_have_the_outline_of_enemies()
    {
        StartLevel("DRY_WELLS", seed: 1);
        StepUntil(static () => Soldier.s_Soldiers.Exists(static one => one.Object.ActiveInTree), 40);
        // The wait ends as soon as one soldier is active, so one further step gives its outline
        // time to be set.
        GameLoop.Step();
        Assert.All(
            Soldier.s_Soldiers.FindAll(static one => one.Object.ActiveInTree), static one => Assert.True(IsRed(one.Object)));
    }

    [Fact]
    public void In_a_battle_units_have_the_colour_of_their_side_until_they_die_and_revellers_have_none()
    {
        StartMatch("FreeForAll");
        var raider = PlaceSoldier(SoldierType.Terrorist);
        var recruit = PlaceSoldier(SoldierType.Military);
        var reveller = PlaceSoldier(SoldierType.Celebration);
        var enemy = Bots.First();
        GameLoop.StepFor(0.1);
        Assert.Equal((true, true, null), (IsRed(raider), IsRed(recruit), FindColour(reveller)));
        foreach (var kind in (Template[])[RocketLauncher.Small, Drones.Scout, Drones.Collector])
        {
            var own = PlaceEquipment(kind, Own);
            var others = PlaceEquipment(kind, enemy);
            GameLoop.StepFor(0.1);
            // The player's own equipment is expected in white, while that of an ally in a team
            // match has SideMark.Friend.
            Assert.Equal((Color.White, SideMark.Enemy), (FindColour(own), FindColour(others)));
        }
        // A million points of damage are meant to kill with one hit. IsRed is then false for a
        // missing outline as well as for one of another colour.
        raider.Require<HealthCustom>().TakeDamage(1e6f, Own.m_Instance, Weapon.TankShell);
        GameLoop.StepFor(0.1);
        Assert.False(IsRed(raider));
    }

    [Fact]
    public void In_a_battle_of_teams_the_equipment_and_mines_of_an_ally_have_the_colour_of_friends()
    {
        StartMatch("TeamDeathmatch");
        var ally = Bots.First(static bot => !GameManager.AreOpponents(bot.m_Instance, Own.m_Instance));
        var drone = PlaceEquipment(Drones.Scout, ally);
        var mine = MineTemplates.TankMine.Place(ally.m_Instance.Position + Vector3.UnitZ * 20);
        // A mine gets its owner through its explosion, not through IOwner.SetLeader as the
        // equipment does, so this covers a second way to find the side.
        mine.Require<MineActivation>().m_Explosion.owner = ally.m_Instance;
        GameLoop.StepFor(0.1);
        Assert.Equal((SideMark.Friend, SideMark.Friend), (FindColour(drone), FindColour(mine)));
    }

    [Fact]
    public void A_gun_stand_of_the_map_has_the_colour_of_the_soldier_who_mans_it()
    {
        StartMatch("FreeForAll");
        var stand = Pool.Require(Util.k_Pool).Take(GunStand.Template, Own.m_Instance.Position + Vector3.UnitZ * 8);
        NetServer.Spawn(stand);
        GameLoop.StepFor(0.1);
        // Nobody mans the stand yet, so it has no side. The same is expected at the end, which
        // shows that the colour goes when the soldier leaves.
        Assert.Null(FindColour(stand));
        stand.Require<mg_stand>().AttacheSoldier(PlaceSoldier(SoldierType.Terrorist).Require<Soldier>());
        GameLoop.StepFor(0.1);
        Assert.True(IsRed(stand));
        stand.Require<mg_stand>().DeattacheSoldier();
        GameLoop.StepFor(0.1);
        Assert.Null(FindColour(stand));
    }

    private static bool IsRed(SceneObject unit) => FindColour(unit) == SideMark.Enemy;

    /// <summary>
    /// A unit without an outline and one whose outline has stopped both give null, so a colour left
    /// in a stopped outline doesn't count.
    /// </summary>
    private static Color? FindColour(SceneObject unit) =>
        unit.Get<ModelOutline>() is { IsRunning: true } outline ? outline.Colour : null;

    /// <summary>
    /// Soldiers appear eight units from the player along X and equipment eight units along Z, so
    /// the two kinds don't stand in each other. Soldiers placed one after another share the same
    /// spot unless the player moves.
    /// </summary>
    private static SceneObject PlaceSoldier(SoldierType kind) => NetworkSpawnSoldierAtPoint.Spawn(
        Infantryman.Template, false, kind, default, Weapon.randomForSoldier, 0, Soldier.SoldierState.Hold, null,
        Own.m_Instance.Position + Vector3.UnitX * 8, Quaternion.Identity, null, default).Object;

    private static SceneObject PlaceEquipment(Template kind, TankManager owner)
    {
        var equipment = Pool.Require(Util.k_Pool).Take(kind, owner.m_Instance.Position + Vector3.UnitZ * 8);
        // The owner is set before the spawn, so the equipment already has its side when it enters
        // the match.
        equipment.Require<IOwner>().SetLeader(owner.m_Instance);
        NetServer.Spawn(equipment);
        return equipment;
    }
}
