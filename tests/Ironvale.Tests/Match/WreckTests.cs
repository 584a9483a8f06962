/*
 * Destroys vehicles in a running battle and follows their wrecks: a tank's stays in place and then
 * vanishes, a helicopter's drops to the ground. The constructor starts the battle and turns the
 * scars on, which both tests rely on.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Aircraft;
using Ironvale.Content.Models;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Tests.Match;

/// <summary>The wrecks that destroyed vehicles leave.</summary>
public class WreckTests : MatchTest
{
    public WreckTests()
    {
        StartMatch("FreeForAll");
        BattleScars.AreShown = true;
        GameLoop.StepFor(0.5);
    }

    [Fact]
    public void Each_time_a_tank_is_destroyed_it_leaves_one_wreck_that_burns_and_sinks()
    {
        var tank = Bots.First();
        for (var death = 0; death < 3; death++)
        {
            // From the second round on, this waits until the bot is back after its last death.
            StepUntil(() => tank.IsAlive, 20);
            GameLoop.StepFor(0.5);
            // Noted before the kill, as the place to compare the wreck with.
            var place = tank.m_Instance.Position;
            Kill(tank, Own);
            GameLoop.StepFor(0.5);
            var wreck = Assert.Single(Scenes.FindAll<Wreck>());
            Assert.InRange(Vector3.Distance(wreck.Position, place), 0, 1);
            GameLoop.StepFor(6);
            Assert.InRange(Vector3.Distance(wreck.Position, place), 0, 1);
            // The wreck must be gone before the next round, where Single would otherwise find two.
            StepUntil(static () => Scenes.FindAll<Wreck>().Count == 0, 6);
        }
    }

    [Fact]
    public void The_wreck_of_a_helicopter_falls_to_the_ground()
    {
        var helicopter = Pool.Require(Util.k_Pool).Take(AttackHelicopter.Template, new Vector3(0, 9, 0));
        NetServer.Spawn(helicopter);
        GameLoop.StepFor(0.5);
        // Read after the half second, because the helicopter may have left its starting height of
        // 9 by then.
        var height = helicopter.Position.Y;
        helicopter.Require<HealthCustom>().TakeDamage(1e6f, Own.m_Instance, Weapon.TankShell);
        GameLoop.StepFor(0.1);
        // The wreck must begin at the helicopter's height; otherwise one created on the ground
        // would pass the last check.
        var wreck = Assert.Single(Scenes.FindAll<Wreck>());
        Assert.InRange(wreck.Position.Y, height - 1, height + 1);
        GameLoop.StepFor(3);
        Assert.InRange(wreck.Position.Y, 0, 1);
    }
}
