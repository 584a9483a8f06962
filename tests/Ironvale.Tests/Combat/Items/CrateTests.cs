/*
 * Follows supply crates from the sky to the ground and on to their destruction, in one world that
 * is server and client at once. The constructor lays ground whose surface is at height 2 and adds
 * a spawner, which drops nothing until a test activates it. Most tests then step the game loop to
 * known moments, counting on a first crate after 30 seconds, and search the scene for what should
 * have appeared. Tests that don't need the fall call Place or burst coins directly.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Scenery;
using Ironvale.Content.Items;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Net;
using Ironvale.Profile;

namespace Ironvale.Tests.Combat.Items;

public class CrateTests : BattleTest
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so a changed interval or an active
    /// spawner doesn't carry over to the next one.
    /// </summary>
    private readonly CrateSpawner spawner;

    public CrateTests()
    {
        Arsenal.Place();
        new SceneObject(DecalPool.k_Pool).Add<Pool>();
        Serve(withClient: true);
        var ground = new SceneObject("ground") { Layer = GameLayers.Ground };
        // A box two metres high around height 1 has its top at 2. The heights expected in the
        // tests are measured from there.
        ground.Add(new BoxCollider { Centre = new Vector3(0, 1, 0), Size = new Vector3(200, 2, 200) });
        spawner = new SceneObject("crates").Add(Supplies.Spawner());
        GameLoop.Step();
    }

    [Fact]
    public void Crates_hang_on_parachutes_and_stay_where_they_land()
    {
        spawner.ActivateSpawner();
        // The two steps enclose the moment at 30 seconds: nothing at 29.9, one crate at 30.1.
        GameLoop.StepFor(29.9);
        Assert.Empty(Scenes.FindAll<PeakupCrate>());
        GameLoop.StepFor(0.2);
        var crate = Assert.Single(Scenes.FindAll<PeakupCrate>());
        Assert.InRange(crate.Position.Y, 2 + 25 * 0.7f, 2 + 25);

        // The crate moves 25 metres at 4 metres a second, so it has landed after 6.3 seconds.
        Assert.Empty(Scenes.FindAll<DecalPool>());
        GameLoop.StepFor(6.3);
        var landed = crate.Position;
        Assert.InRange(landed.Y, 1.99f, 2.05f);
        var mark = Assert.Single(Scenes.FindAll<DecalPool>());
        Assert.InRange(Vector3.Distance(landed, mark.Position), 0, 0.3f);
        Assert.True(mark.Object.Require<AudioSource>().IsPlaying);
        // The next crate would be due during the following 30 seconds, and then the search for a
        // single crate would fail.
        spawner.DeactivateSpawner();
        GameLoop.StepFor(30);
        Assert.InRange(Vector3.Distance(landed, crate.Position), 0, 0.05f);
        Assert.Same(crate, Assert.Single(Scenes.FindAll<PeakupCrate>()));
        Assert.Empty(Scenes.FindAll<Hotdrop>());
        Assert.Empty(Complaints);
    }

    [Fact]
    public void The_shadow_of_a_parachute_appears_when_it_comes_near_and_disappears_when_it_has_collapsed()
    {
        spawner.ActivateSpawner();
        GameLoop.StepFor(30.1);
        var spot = Scenes.FindFirst<parachute>()!.m_Shadow!;
        // Switched on by hand, so that the zero alpha below shows that the parachute is still too
        // high, and not merely that the shadow was off.
        spot.Enabled = true;
        GameLoop.StepFor(0.1);
        Assert.Equal(0, spot.Colour.A);
        // About 7.6 seconds after the crate appeared it has already landed, but the parachute
        // hasn't collapsed yet, so its shadow must still be there.
        GameLoop.StepFor(7.4);
        Assert.True(spot is { Enabled: true, Colour.A: > 0.3f });
        GameLoop.StepFor(0.7);
        Assert.False(spot.Enabled);
    }

    [Fact]
    public void Crates_that_are_never_broken_make_room_for_new_ones()
    {
        spawner.m_dropInterval = 8;
        spawner.ActivateSpawner();
        // Drops are due at 8, 16, 24, 32 and 40 seconds, so five crates exist at 41. Seven more
        // are due in the next 56 seconds, yet the count must stay at five.
        GameLoop.StepFor(8 * 5 + 1);
        Assert.Equal(5, Scenes.FindAll<PeakupCrate>().Count);
        GameLoop.StepFor(8 * 7);
        Assert.Equal(5, Scenes.FindAll<PeakupCrate>().Count);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Coins_lie_on_top_of_a_rock_and_as_high_as_the_ground_where_they_stop()
    {
        var rock = new SceneObject("rock") { Layer = GameLayers.Environment };
        rock.Add(new BoxCollider { Centre = new(0, 2, 0), Size = new(60, 4, 60) });
        var ledge = new SceneObject("ledge") { Layer = GameLayers.Environment };
        // The ledge begins at x 1.5 and its top is at 4.25, a quarter of a metre above the rock.
        // The check below uses x 3 as the border, so coins near the edge need only be as high as
        // the rock.
        ledge.Add(new BoxCollider { Centre = new(11.5f, 2, 0), Size = new(20, 4.5f, 60) });
        GameLoop.Step();
        CoinParty.Burst(spawner.m_coinPrefab!, new Vector3(0, 4, 0), Quaternion.Identity, 60);
        GameLoop.StepFor(4);
        var coins = Assert.Single(Scenes.FindAll<CoinParty>()).m_coinSystem.Particles.ToArray()
            .Where(static coin => coin.Position.Length() < 30).ToList();
        // Without a coin on the ledge the check of the heights would say nothing about it.
        Assert.Contains(coins, static coin => coin.Position.X > 3);
        Assert.All(coins, static coin => Assert.InRange(coin.Position.Y, coin.Position.X > 3 ? 4.2f : 4, 7));
    }

    /// <param name="seconds">The age of the crate when it is broken, in seconds since it appeared in the sky.</param>
    [Theory]
    [InlineData(1)]
    [InlineData(8)]
    public void A_broken_crate_leaves_something_on_the_ground_and_disappears(float seconds)
    {
        spawner.ActivateSpawner();
        // At 1 second the crate still hangs about 21 metres above the ground, and at 8 seconds it
        // has landed.
        GameLoop.StepFor(30 + seconds);
        spawner.DeactivateSpawner();
        var crate = Assert.Single(Scenes.FindAll<PeakupCrate>());
        // The pieces are inactive until the crate breaks, so the search has to include inactive
        // objects. Their local positions are kept to show that the explosion moved at least one of
        // them.
        var pieces = crate.m_CrateDestroyed!.GetAllInTree<Body>(includeInactive: true);
        var before = pieces.Select(static piece => piece.Object.LocalPosition).ToArray();
        crate.AddExplosionForce(9000, crate.Position, 5);
        GameLoop.StepFor(0.5);
        Assert.Equal((true, false, true), (crate.hasUsed, crate.m_Crate!.Active, crate.m_CrateDestroyed.Active));
        Assert.Contains(pieces.Zip(before), static piece =>
            Vector3.Distance(piece.First.Object.LocalPosition, piece.Second) > 0.3f);
        // Height 2 is the ground, so the contents must get there even if the crate broke in the
        // air.
        Assert.Equal(2, Assert.Single(Scenes.FindAll<PeakupObject>()).Position.Y, 0.01f);
        Assert.Equal(spawner.m_coinsInCrate, Assert.Single(Scenes.FindAll<CoinParty>()).AvaliableCoins);

        GameLoop.StepFor(5);
        Assert.False(crate.IsAlive());
    }

    [Theory]
    [InlineData(GameLayers.Players, 1.6f, true)]
    [InlineData(GameLayers.Players, 1.5f, false)]
    [InlineData(GameLayers.Ground, 500, false)]
    public void A_tank_that_hits_a_crate_hard_enough_breaks_it(int layer, float impulse, bool breaks)
    {
        var crate = Place();
        var other = new SceneObject("other") { Layer = layer }.Add<BoxCollider>();
        // Calling the handler directly gives an exact impulse. The limit for a tank lies between
        // 1.5 and 1.6, while the ground breaks nothing even at 500, or crates would burst on
        // landing.
        crate.OnCollisionBegan(new Collision(
            crate.Object.Require<Collider>(), other, default, Vector3.UnitY, Vector3.UnitX * impulse));
        Assert.Equal(breaks, crate.hasUsed);
    }

    [Fact]
    public void A_volume_that_removes_things_destroys_tanks_and_loose_bodies()
    {
        var rover = Rover.Place(new Vector3(0, 30, 0)).Require<HealthCustom>();
        var loose = new SceneObject("loose") { Position = new Vector3(0, 30, 0) };
        // Without gravity the body stays inside the volume until the physics has noticed the
        // contact.
        loose.Add(new Body { UsesGravity = false });
        loose.Add<BoxCollider>();
        var abyss = new SceneObject("abyss") { Position = new Vector3(0, 30, 0) };
        abyss.Add(new BoxCollider { IsTrigger = true, Size = new Vector3(5) });
        abyss.Add<removeOnTrigger>();
        GameLoop.StepFor(0.1);
        Assert.Equal((true, false), (rover.IsDeath(), loose.IsAlive()));
    }

    /// <summary>
    /// Puts a crate on the ground without the spawner, so its test needn't wait for a drop and a
    /// landing.
    /// </summary>
    private PeakupCrate Place()
    {
        var crate = Pool.Take(SupplyCrate.Template, new Vector3(0, 2, 0));
        NetServer.Spawn(crate);
        return crate.Require<PeakupCrate>();
    }
}
