/*
 * Checks air strikes from the call to the departure of the jet. Smoke or a broken crate is spawned
 * on the server, the game loop runs, and the tests look for the one jet in the scene. The last
 * test checks the jet's path alone, without any game objects.
 */
using Ironvale.Combat.Ai;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Items;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Tests.Combat.Vehicles;

public class AirStrikeTests : EquipmentTest
{
    [Fact]
    public void Smoke_calls_one_jet_which_comes_from_afar_bombs_the_place_and_leaves()
    {
        // One tank is 2 from the smoke, the other about 49, so only the first should be bombed.
        var hit = PlaceTank(new Vector3(12, 0, 10)).Require<HealthCustom>();
        var spared = PlaceTank(new Vector3(-25, 0, -25)).Require<HealthCustom>();
        GameLoop.StepFor(0.2);
        // Counted before the smoke exists, so that the same number at the end means that smoke,
        // jet and bombs are gone.
        var before = NetServer.Objects.Count;
        NetServer.Spawn(Pool.Take(Projectiles.GreeSmokeGranade, new Vector3(10, 0, 10)));
        GameLoop.StepFor(0.2);
        var jet = Assert.Single(Scenes.FindAll<Jet>());
        Assert.Equal(15, jet.Position.Y, 0.01f);
        Assert.InRange(Vector3.Distance(jet.Position, new Vector3(10, 15, 10)), 143, 150);
        GameLoop.StepFor(3);
        // At 26 a second, the jet has flown 78 at most and is still far from the smoke. The tank
        // must be whole.
        Assert.InRange(jet.m_CurrentSpeed.Length(), 21, 26);
        Assert.InRange(jet.Bank, 0, 50);
        Assert.Equal(hit.startingHealth, hit.currentHealth);

        GameLoop.StepFor(40);
        // There is no lower bound, because the tank may lose any amount from 20 upwards.
        Assert.InRange(hit.currentHealth, float.NegativeInfinity, hit.startingHealth - 20);
        Assert.Equal(spared.startingHealth, spared.currentHealth);
        Assert.False(Pool.IsTaken(jet.Object));
        Assert.Equal(before, NetServer.Objects.Count);
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(12)]
    public void A_green_crate_calls_a_jet_when_it_breaks_on_the_ground_or_on_its_parachute(float height)
    {
        GameLoop.StepFor(0.2);
        var before = NetServer.Objects.Count;
        var crate = Pool.Take(SupplyCrate.Smoke, new Vector3(10, height, 10));
        NetServer.Spawn(crate);
        // The crate is broken before the first step, so the one at height 12 is still in the air.
        crate.Require<PeakupCrate>().DestryCrater();
        GameLoop.StepFor(3);
        Assert.Single(Scenes.FindAll<Jet>());
        GameLoop.StepFor(40);
        Assert.Equal(before, NetServer.Objects.Count);
    }

    [Fact]
    public void A_jet_that_is_shot_down_is_free_for_the_next_strike()
    {
        // The second round would find two jets, or none, if the first one weren't given back
        // properly.
        for (var i = 0; i < 2; i++)
        {
            NetServer.Spawn(Pool.Take(Projectiles.GreeSmokeGranade, Vector3.Zero));
            GameLoop.StepFor(3);
            var jet = Assert.Single(Scenes.FindAll<Jet>());
            Assert.InRange(jet.Position.Length(), 50, 100);
            jet.Object.Require<HealthCustom>().InternalSelfDestory();
            var place = jet.Position;
            GameLoop.StepFor(1);
            // The jet must be back in the pool and stay where it was shot down, instead of flying
            // on.
            Assert.Equal((false, place), (Pool.IsTaken(jet.Object), jet.Position));
        }
    }

    [Fact]
    public void The_way_of_a_jet_is_a_parabola_that_touches_the_target()
    {
        // The path keeps the height of 15 and follows z = (x - 10)². The jet's own place, x = 0
        // and z = 100, is left out. At x = 10 it is above the target, and it ends at x = 21 and z
        // = 121.
        var way = JetAttackEliptic.Path(new Vector3(0, 15, 100), new Vector3(10, 0, 0)).ToArray();
        Assert.Equal(Enumerable.Range(1, 21).Select(static x => new Vector3(x, 15, (x - 10) * (x - 10))), way);
    }
}
