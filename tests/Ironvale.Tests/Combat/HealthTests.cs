/*
 * Checks how health and shields take damage, how deaths are announced, and what is reset when a
 * vehicle goes back for reuse. Tests start the server first, build one object with Target and then
 * call TakeDamage or RestoreHealth on it directly, without any weapon being fired. Events are
 * collected in lists, so their order and number are checked as well as their content. Objects
 * begin with 100 health unless a test changes it.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Content;
using Ironvale.Content.Effects;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Net;

namespace Ironvale.Tests.Combat;

public class HealthTests : BattleTest
{
    /// <summary>
    /// The last value lists the amounts that onTakeDamage reported. Of 50 damage a shield of 30
    /// absorbs 30, so 20 is reported and 80 health is left. When the shield absorbs everything,
    /// nothing is reported. Negative, infinite and undefined amounts are ignored, so they neither
    /// heal nor kill.
    /// </summary>
    [Theory]
    [InlineData(0, 30, 0, 70, "30")]
    [InlineData(30, 20, 10, 100, "")]
    [InlineData(30, 30, 0, 100, "")]
    [InlineData(30, 50, 0, 80, "20")]
    [InlineData(30, 0, 30, 100, "")]
    [InlineData(30, -5, 30, 100, "")]
    [InlineData(30, float.NaN, 30, 100, "")]
    [InlineData(0, float.PositiveInfinity, 0, 100, "")]
    public void The_shield_takes_damage_first(float shield, float damage, float shieldLeft, float healthLeft, string felt)
    {
        Serve();
        var health = Target(one => one.defaultShieldLevel = shield);
        var events = new List<string>();
        health.onTakeDamage += (amount, _, _) => events.Add($"{amount}");
        health.TakeDamage(damage, null, Weapon.TankShell);
        Assert.Equal((shieldLeft, healthLeft, felt), (health.shieldLevel, health.currentHealth, string.Join(' ', events)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_death_is_announced_once_with_its_killer_and_before_the_damage(bool withClient)
    {
        Serve(withClient);
        var killer = Spawn(_ => { });
        var health = Target();
        var events = new List<string>();
        health.onTakeDamage += (_, by, weapon) => events.Add($"hurt by {by?.Name} with {weapon}");
        // A handler that throws must not keep the later handlers, or the report of the damage,
        // from running.
        health.onDeath += (_, _) => throw new InvalidOperationException("on purpose");
        health.onDeath += (by, weapon) => events.Add($"dead by {by} with {weapon}");
        health.TakeDamage(150, killer, Weapon.FuelTruck);
        // A hit on the dead is still reported, but it brings no second death and leaves the health
        // at -50, not -60.
        health.TakeDamage(10, null, Weapon.none);
        GameLoop.StepFor(0.5);
        var id = killer.Require<NetObject>().NetId;
        // The death names its killer by network id, the damage by object. The last entry has two
        // spaces because its attacker is null.
        Assert.Equal([$"dead by {id} with FuelTruck", "hurt by thing with FuelTruck", "hurt by  with none"], events);
        Assert.True(health.IsDeath());
        Assert.Equal(-50, health.currentHealth);
    }

    /// <summary>
    /// Both cases use the same weapon, so the amount of damage alone picks the sound. Both sounds
    /// start at once, and only the one for 30 still plays after 0.4 seconds.
    /// </summary>
    [Theory]
    [InlineData(30, true)]
    [InlineData(4, false)]
    public void Bullets_on_the_hull_ring_shorter_than_shells(float damage, bool isLong)
    {
        Serve();
        var hull = new SceneObject("hull").Add<AudioSource>();
        var health = Target(one =>
        {
            one.m_AudiorSourcer = hull;
            one.takeDamageAudio = [BlastSounds.HullStruck];
            one.takeScratchAudio = [BlastSounds.HullPelted];
        });
        health.TakeDamage(damage, null, Weapon.TankShell);
        Assert.True(hull.IsPlaying);
        GameLoop.StepFor(0.4);
        Assert.Equal(isLong, hull.IsPlaying);
    }

    [Fact]
    public void Self_destruction_waits_and_then_breaks_every_shield()
    {
        Serve();
        // Ten times the health, so the death shows that the shield was no obstacle.
        var health = Target(one => one.defaultShieldLevel = 1000);
        var deaths = new List<(uint, Weapon)>();
        health.onDeath += (by, weapon) => deaths.Add((by, weapon));
        health.StartSelfDestory(0.5f);
        GameLoop.StepFor(0.5);
        Assert.Empty(deaths);
        // The delay has to be exceeded: after exactly half a second nothing has happened, and the
        // next step brings the death, with no killer and no weapon.
        GameLoop.Step();
        Assert.Equal([(0u, Weapon.none)], deaths);
    }

    [Theory]
    [InlineData(Weapon.TankShell, 100)]
    [InlineData(Weapon.TankMine, 60)]
    [InlineData(Weapon.MineProximity, 60)]
    public void Only_mines_hurt_their_owner(Weapon weapon, float left)
    {
        Serve();
        var health = Target();
        health.TakeDamage(40, health.Object, weapon);
        Assert.Equal(left, health.currentHealth);
    }

    [Fact]
    public void Healing_stops_at_the_starting_health()
    {
        Serve();
        var health = Target();
        health.currentHealth = 50;
        // A negative amount must not work as damage.
        health.RestoreHealth(-10);
        Assert.Equal(50, health.currentHealth);
        health.RestoreHealth(70);
        Assert.Equal(100, health.currentHealth);
    }

    [Fact]
    public void The_armour_and_health_of_one_owner_are_not_passed_on_to_the_next_owner()
    {
        Serve();
        // Armour set here belongs to how the object was built, so 12 is what a reset returns to.
        // The values set below are changes made in use, which the next owner must not inherit.
        var health = Target(static one => one.armor = 12);
        health.armor = 30;
        health.addOnArmor = 0.3f;
        health.startingHealth = 250;
        health.TakeDamage(1000, null, Weapon.none);
        // Without destruction the object is only put away. Making it active again stands for the
        // next owner taking it into use.
        Util.RemoveNetworkInstance(health.Object, pDestroy: false);
        health.Object.Active = true;
        Assert.Equal((12, 0), (health.armor, health.addOnArmor));
        Assert.Equal((100, 100, false), (health.startingHealth, health.currentHealth, health.IsDeath()));
    }

    [Fact]
    public void A_vehicle_smokes_from_two_fifths_of_its_health_down()
    {
        Serve();
        // The smoke's template is found by its name, so it has to exist.
        Assert.NotEmpty(GameTemplates.All);
        var health = Spawn(o => o.Add<Health>()).Require<Health>();
        // Counts only systems that still emit, so smoke left in the air after a repair is not
        // counted.
        bool Smokes() => Scenes.FindAll<ParticleSystem>().Exists(one => one.IsPlaying);
        // Leaves 41 health, just above two fifths; one more point gives exactly 40, where the
        // smoke begins.
        health.TakeDamage(59, null, Weapon.TankShell);
        Assert.False(Smokes());
        health.TakeDamage(1, null, Weapon.TankShell);
        Assert.True(Smokes());

        // After the repair no new smoke appears, and the smoke in the air stays behind when the vehicle moves on.
        health.RestoreHealth(1);
        Assert.False(Smokes());
        health.Object.Position = Vector3.UnitX;
        GameLoop.Step();
        Assert.Equal(Vector3.Zero, Scenes.FindFirst<ParticleSystem>()!.Position);
        GameLoop.StepFor(3.1);
        Assert.Null(Scenes.FindFirst<ParticleSystem>());
        // The repair had brought the health to 41, so this leaves 0, and a dead vehicle doesn't
        // smoke.
        health.TakeDamage(41, null, Weapon.TankShell);
        Assert.False(Smokes());
    }

    [Fact]
    public void The_dead_go_back_to_their_pool_once_they_are_out_of_sight()
    {
        Serve();
        var health = Target();
        IUnseen body = health.Object.Add(new HideIfDead { m_GameObjectRef = health });
        // Comes while the object is alive, so it must not put it away. No further call follows the
        // death, yet the body is gone between 9 and 11 seconds later.
        body.OnUnseen();
        Assert.True(health.Object.Active);
        health.TakeDamage(100, null, Weapon.Grenade);
        GameLoop.StepFor(9);
        Assert.True(health.Object.Active);
        GameLoop.StepFor(2);
        Assert.False(health.Object.Active);
        Assert.Equal(NetObject.None, health.NetId);
    }

    /// <summary>
    /// The set-up is applied while the object is being built, so values such as defaultShieldLevel
    /// hold from the start.
    /// </summary>
    private static HealthCustom Target(Action<HealthCustom>? setUp = null) => Spawn(o => o.Add(setUp)).Require<HealthCustom>();
}
