/*
 * Checks who counts as an enemy, first by asking GameManager.AreEnemies directly, then by the
 * damage of a single blast, and last by the hits in a whole battle between bots. Two tanks are on
 * the same side when their identities have the same colour, which ColorOf reads. Turrets are stood
 * in for by bare objects that carry only an owner, so their side can come from nowhere else.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Pooling;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Tests.Match;

/// <summary>The enemies and allies of players, bots and soldiers.</summary>
public class SideTests : MatchTest
{
    /// <summary>
    /// The expected answer must hold in both directions, and also when a turret of the player takes
    /// the player's place.
    /// </summary>
    [Theory]
    [InlineData("FreeForAll", "itself", false)]
    [InlineData("FreeForAll", "a bot", true)]
    [InlineData("TeamDeathmatch", "a friend", false)]
    [InlineData("TeamDeathmatch", "a friend's turret", false)]
    [InlineData("TeamDeathmatch", "a rival", true)]
    [InlineData("TeamDeathmatch", "a rival's turret", true)]
    [InlineData("TeamDeathmatch", "a soldier", true)]
    public void The_mode_decides_who_is_a_players_enemy(string mode, string whom, bool isEnemy)
    {
        StartMatch(mode);
        // There may be no bot of the player's colour in a free-for-all, so this can be null. Only
        // the rows of the team mode use it.
        var friend = Bots.FirstOrDefault(static bot => ColorOf(bot) == ColorOf(Own));
        var rival = Bots.First(static bot => ColorOf(bot) != ColorOf(Own));
        var other = whom switch
        {
            "itself" => Own.m_Instance,
            "a friend" => friend!.m_Instance,
            "a friend's turret" => TurretOf(friend!),
            "a rival's turret" => TurretOf(rival),
            "a soldier" => new SceneObject("soldier") { Layer = GameLayers.Military },
            _ => rival.m_Instance,
        };
        Assert.Equal(
            (isEnemy, isEnemy), (GameManager.AreEnemies(Own.m_Instance, other), GameManager.AreEnemies(other, Own.m_Instance)));
        Assert.Equal(
            (isEnemy, isEnemy), (GameManager.AreEnemies(TurretOf(Own), other), GameManager.AreEnemies(other, TurretOf(Own))));
    }

    /// <summary>
    /// Sharing a layer makes two units allies, except on the layer of players: two terrorists are
    /// no enemies, but two objects on Players are.
    /// </summary>
    [Theory]
    [InlineData(GameLayers.Terrorist, GameLayers.Terrorist, false)]
    [InlineData(GameLayers.Terrorist, GameLayers.Military, true)]
    [InlineData(GameLayers.Vehicles, GameLayers.Vehicles, false)]
    [InlineData(GameLayers.Players, GameLayers.Players, true)]
    public void Without_a_player_the_layer_decides_who_is_an_ally(int one, int other, bool areEnemies) => Assert.Equal(
        areEnemies, GameManager.AreEnemies(new SceneObject("one") { Layer = one }, new SceneObject("other") { Layer = other }));

    /// <summary>
    /// The expected names are in the order of the array of tanks below, since the victims are
    /// joined in that order.
    /// </summary>
    [Theory]
    [InlineData(false, Weapon.TankShell, "rival")]
    [InlineData(false, Weapon.TankMine, "owner, rival")]
    [InlineData(true, Weapon.TankShell, "friend, owner, rival")]
    public void Without_friendly_fire_a_blast_hurts_only_rivals_and_the_owner_of_a_mine(
        bool isFriendlyFire, Weapon weapon, string hurt)
    {
        // This has to come before the match starts, so that the match begins with the setting.
        if (isFriendlyFire)
            AllowFriendlyFire();
        StartMatch("TeamDeathmatch");
        var place = Own.m_Instance.Position;
        var tanks = new[]
        {
            ("friend", Bots.First(static bot => ColorOf(bot) == ColorOf(Own)).m_Health!), ("owner", Own.m_Health!),
            ("rival", Bots.First(static bot => ColorOf(bot) != ColorOf(Own)).m_Health!),
        };
        for (var i = 0; i < tanks.Length; i++)
        {
            // The tanks stand at 0, 120 and 240 degrees on a circle of 3.5 units around the blast.
            // All are equally far from it, so only their side can decide who is hurt.
            tanks[i].Item2.Position = place + Vector3.Transform(Vector3.UnitZ * 3.5f, Rotations.FromEuler(0, 120 * i, 0));
            // With a shield left, a tank could be hit without losing health, and it would be
            // missing from the victims.
            tanks[i].Item2.shieldLevel = 0;
        }
        var template = InventoryManager.Instance!.GetItem(weapon).m_PrefabBullet!;
        var shell = Pool.Require(Util.k_Pool).Take(template, place + Vector3.UnitY).Require<Explosion>();
        shell.weaponType = weapon;
        shell.owner = shell.computerKills = Own.m_Instance;
        // A shell spares its owner at first.
        GameLoop.StepFor(0.6);
        // Health is read after the wait, so damage from the 0.6 seconds before doesn't count as an
        // effect of the blast.
        var before = tanks.Select(static tank => tank.Item2.currentHealth).ToList();
        shell.ApplyHit(null, MaterialEfect.defaultMat);
        var victims = tanks.Where((tank, i) => tank.Item2.currentHealth < before[i]).Select(static tank => tank.Item1);
        Assert.Equal(hurt, string.Join(", ", victims));
    }

    [Fact]
    public void Teams_destroy_only_their_rivals()
    {
        // A fixed seed keeps the course of the battle, and so the number of hits, from changing
        // with each run.
        RandomSource.Shared.Seed(3);
        StartBattle("TeamDeathmatch");
        var friends = 0;
        var rivals = 0;
        foreach (var tank in GameManager.s_Tanks)
        {
            tank.m_Health!.onTakeDamage += (_, enemy, _) =>
            {
                // Damage without a tank behind it, such as from a soldier, says nothing about
                // teams, and neither does damage that a tank does to itself.
                if (GameManager.FindTankByInstance(enemy) is not { } attacker || attacker == tank)
                    return;
                _ = ColorOf(attacker) == ColorOf(tank) ? friends++ : rivals++;
            };
        }
        GameLoop.StepFor(40);
        Assert.Equal(0, friends);
        // Without a real fight the zero above would prove nothing, so a minimum of hits between
        // rivals is needed as well.
        Assert.True(rivals > 20, $"Only {rivals} hits.");
    }

    private static Color ColorOf(TankManager tank) => tank.m_PlayerIdentity!.m_Color;

    /// <summary>
    /// The object has no tank component and no layer of its own, so AreEnemies has to go through
    /// the owner to find the side.
    /// </summary>
    private static SceneObject TurretOf(TankManager tank) =>
        new SceneObject("turret").Add(new Belonging { owner = tank.m_Instance }).Object;

    /// <summary>
    /// The least that an object needs to belong to somebody: an owner that can be read and set
    /// through IOwner.
    /// </summary>
    private sealed class Belonging : Component, IOwner
    {
        public SceneObject? owner { get; set; }

        public void SetLeader(SceneObject? leader) => owner = leader;
    }
}
