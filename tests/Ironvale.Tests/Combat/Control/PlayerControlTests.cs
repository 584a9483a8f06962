/*
 * Feeds keys, mouse presses and touches to a player's tank and checks how it drives, aims, fires
 * and places equipment. The constructor sets up the services, a flat ground, a slanted camera and
 * a tank that belongs to the local connection. A test sends input through InputFeed, advances
 * GameLoop so that the input is read, and then looks at the tank's SecondaryWeapon, Shooting or
 * AutoFire. Points in the world are turned into pixels with Camera.Main before a click, so the
 * camera's angle and size decide what a click means. Window, StartOptions and TouchControl are
 * static and carry over between tests.
 */
using Ironvale.Combat.Ai;
using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Aircraft;
using Ironvale.Content.Catalogue;
using Ironvale.Content.Scenes;
using Ironvale.Content.Vehicles;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Tests.Combat.Control;

public class PlayerControlTests : BattleTest
{
    /// <summary>
    /// A distance in units, not a speed: the tank must cover it within the two seconds for which a
    /// key is held.
    /// </summary>
    private const float Fast = 6;

    private readonly SceneObject tank;

    public PlayerControlTests()
    {
        Window.Resize(1280, 720);
        var services = new SceneObject("services");
        services.Add<TimeEventManager>();
        services.Add(new InventoryManager { m_DefaultInventory = WeaponEntry.ReadAll() });
        GameCatalogue.Place(services);
        services.Add<PlayerDataManager>().SetTankUnlocked("armorcar", true, "test", "", pRestore: true, pAutoSave: false);
        services.Add<MyInputManager>();
        Serve(withClient: true);
        // The box is 2 high with its centre at -1, so the surface of the ground is at Y 0.
        new SceneObject("ground") { Layer = GameLayers.Ground, Position = new Vector3(0, -1, 0) }
            .Add(new BoxCollider { Size = new Vector3(200, 2, 200) });
        // The yaw of 90 degrees makes the camera look along +X. Up on the screen is then +X and
        // right is -Z, so an offset along Z in the tests below moves a click sideways only.
        var rig = new SceneObject("rig") { Rotation = Rotations.FromEuler(45, 90, 0) };
        // A half height of 15 in a window 720 high makes 24 pixels per unit.
        new SceneObject("camera", rig) { LocalPosition = new Vector3(0, 0, -60) }.Add(new Camera { HalfHeight = 15 });

        tank = BattleTank.Template.Place(Vector3.UnitY * 0.1f);
        NetServer.SetPlayer(NetServer.LocalConnection!, 0, tank);
        tank.Require<LandVehicle>().vehicleID = "armorcar";
        tank.Require<BotMove>().configBotOrPlayer(false);
        tank.Require<PlayMove>().enableMoviment = true;
        // Gives the tank time to settle, as it is placed slightly above the ground.
        GameLoop.StepFor(0.5);
    }

    public override void Dispose()
    {
        Window.DotsPerInch = 96;
        base.Dispose();
    }

    [Fact]
    public void A_player_who_joins_a_running_match_does_not_count_as_away_from_the_controls()
    {
        // This PlayMove waits 40 seconds before it may drive. No step runs between that permission
        // and the check, so the time of the last input must be up to date at that very moment.
        var late = new SceneObject("late").Add<PlayMove>();
        GameLoop.StepFor(40);
        // The tank may drive as soon as it exists, before the client knows that the tank is its player's.
        late.enableMoviment = true;
        Assert.Equal(Clock.GameTime, late.lastInputState, 0.1);
    }

    [Fact]
    public void The_tank_turns_at_once_and_drives_where_the_arrow_points_on_the_screen()
    {
        var start = tank.Rotation;
        InputFeed.Press(Key.Up);
        GameLoop.Step(Clock.PhysicsStep);
        // Two physics steps are all the tank has to begin its turn; a turn that first has to build
        // up would stay below 2 degrees.
        GameLoop.Step(Clock.PhysicsStep);
        Assert.True(Rotations.Angle(start, tank.Rotation) > 2);
        GameLoop.StepFor(2);
        Assert.True(tank.Position.X > Fast, $"{tank.Position}");
        // The arrow up means +X here, and the tank may stray by only 2 units while it turns into
        // that direction.
        Assert.Equal(0, tank.Position.Z, 2f);
        // Up must be released first, or both arrows together would lead the tank diagonally.
        InputFeed.Release(Key.Up);
        InputFeed.Press(Key.Right);
        GameLoop.StepFor(2);
        Assert.True(tank.Position.Z < -Fast, $"{tank.Position}");
    }

    [Fact]
    public void A_short_press_launches_and_a_long_one_changes_the_weapon()
    {
        var carried = tank.Require<SecondaryWeapon>();
        carried.ChangeSecondaryWeapon(new TankTypeDefinition(),
        [
            new ArtefactDefinition { id = "one", artefactType = ArtefactType.TankMine, weapon = Weapon.TankMine, addCount = 3 },
            new ArtefactDefinition { id = "two", artefactType = ArtefactType.MineSeek, weapon = Weapon.MineSeek, addCount = 5 },
        ]);
        // The count is one more than addCount, here and in the tests below.
        Assert.Equal(3 + 1, carried.GetItensCount());
        var changes = 0;
        carried.onChangeSecondaryWeapon += () => changes++;

        // Two short presses together last longer than a long one, but mustn't count as a long one.
        for (var left = 3; left >= 2; left--)
        {
            InputFeed.Press(Key.B);
            GameLoop.StepFor(0.5);
            InputFeed.Release(Key.B);
            // The launch comes with the release of the key, so the count is read one step after
            // it.
            GameLoop.Step();
            Assert.Equal(left, carried.GetItensCount());
        }

        // On a slow device a press and its release come in one frame.
        InputFeed.Tap(Key.B);
        // Each step lasts a whole second. Measured by the length of the frame, the tap would look
        // like a long press, but it must launch and bring the count from 2 to 1.
        GameLoop.Step(1);
        GameLoop.Step(1);
        Assert.Equal(1, carried.GetItensCount());

        // Only the changes caused by the long press shall count from here.
        changes = 0;
        InputFeed.Press(Key.B);
        GameLoop.StepFor(2);
        InputFeed.Release(Key.B);
        GameLoop.StepFor(0.1);
        // Two seconds of holding change the weapon once, not again and again, and the release
        // afterwards launches nothing: the second kind still has all its 6.
        Assert.Equal(1, changes);
        Assert.Equal(5 + 1, carried.GetItensCount());
    }

    [Fact]
    public void Two_keys_lead_to_the_next_and_to_the_last_kind_of_equipment()
    {
        var carried = tank.Require<SecondaryWeapon>();
        ArtefactType[] kinds = [ArtefactType.TankMine, ArtefactType.MineSeek, ArtefactType.MineProximity];
        // The kinds get 0, 1 and 2 as addCount and so show 1, 2 and 3 as their counts, which tells
        // them apart.
        carried.ChangeSecondaryWeapon(new TankTypeDefinition(), [.. kinds.Select(static (kind, i) =>
            new ArtefactDefinition { id = $"{kind}", artefactType = kind, addCount = i })]);
        // From the first kind, the key 2 leads to 2, then 3, then round to 1, and the key 1 leads
        // back from there to 3. Select is lazy: the keys are tapped while Assert.Equal goes
        // through the results, so each count is read right after its key.
        Assert.Equal([2, 3, 1, 3], new[] { Key.Digit2, Key.Digit2, Key.Digit2, Key.Digit1 }.Select(key =>
        {
            InputFeed.Tap(key);
            GameLoop.StepFor(0.1);
            return carried.GetItensCount();
        }));
    }

    /// <summary>
    /// With nothing to change to, the same two seconds that change the weapon elsewhere must launch
    /// instead: 4 becomes 3.
    /// </summary>
    [Fact]
    public void A_long_press_launches_too_when_the_vehicle_carries_a_single_kind()
    {
        var carried = tank.Require<SecondaryWeapon>();
        carried.ChangeSecondaryWeapon(
            new TankTypeDefinition(),
            [new ArtefactDefinition { id = "one", artefactType = ArtefactType.TankMine, weapon = Weapon.TankMine, addCount = 3 }]);

        InputFeed.Press(Key.B);
        GameLoop.StepFor(2);
        InputFeed.Release(Key.B);
        GameLoop.Step();
        Assert.Equal(3, carried.GetItensCount());
    }

    [Fact]
    public void Equipment_that_finds_no_room_is_not_used_up()
    {
        var carried = tank.Require<SecondaryWeapon>();
        carried.ChangeSecondaryWeapon(
            new TankTypeDefinition(),
            [new ArtefactDefinition { id = "one", artefactType = ArtefactType.TankMine, weapon = Weapon.TankMine, addCount = 3 }]);
        var rock = new SceneObject("rock") { Layer = GameLayers.Environment, Position = tank.Position };
        // The box reaches 10 units to each side of the tank and from its base up to 6, so there is
        // no free place for the mine nearby.
        rock.Add(new BoxCollider { Centre = Vector3.UnitY * 3, Size = new Vector3(20, 6, 20) });
        // Lets the physics take in the rock before the key is pressed.
        GameLoop.StepFor(0.1);
        InputFeed.Press(Key.B);
        GameLoop.StepFor(0.1);
        InputFeed.Release(Key.B);
        GameLoop.Step();
        Assert.Equal(3 + 1, carried.GetItensCount());
    }

    /// <summary>The button for equipment on the screen calls PlaceEquipment too.</summary>
    [Theory]
    [InlineData(true, 3)]
    [InlineData(false, 4)]
    public void Equipment_can_be_placed_only_while_the_tank_may_drive(bool mayDrive, int left)
    {
        var carried = tank.Require<SecondaryWeapon>();
        carried.ChangeSecondaryWeapon(
            new TankTypeDefinition(),
            [new ArtefactDefinition { id = "one", artefactType = ArtefactType.TankMine, weapon = Weapon.TankMine, addCount = 3 }]);
        var controls = tank.Require<PlayMove>();
        controls.enableMoviment = mayDrive;
        // The call acts at once, so no game step is needed before the count is read: 4 becomes 3,
        // or stays 4 if the tank may not drive.
        controls.PlaceEquipment();
        Assert.Equal(left, carried.GetItensCount());
    }

    /// <summary>
    /// In the last case the gun needs 1 / 1.2 = 0.83 seconds between shots. It fires at 0, and the
    /// key is down only from 0.6 to 0.7. The shot must be remembered and come about 0.13 seconds
    /// after the release.
    /// </summary>
    [Theory]
    [InlineData("hornet", 9, 0, 1, 9)]
    [InlineData("hornet", 9, 0.05, 1, 9)]
    [InlineData("armorcar", 1.2f, 0, 1, 1)]
    [InlineData("armorcar", 1.2f, 0.6, 0.1, 1)]
    public void A_held_key_keeps_firing_and_one_pressed_too_early_gets_its_shot(
        string id, float rate, double early, double held, int shots)
    {
        tank.Require<LandVehicle>().vehicleID = id;
        GameLoop.StepFor(0.1);
        var gun = tank.Require<Shooting>();
        gun.retreat = 0;
        gun.firesPerSecond = rate;
        if (early > 0)
        {
            gun.ImediateFire();
            GameLoop.StepFor(early);
        }
        var fired = 0;
        // Set after the early shot, so that one isn't counted. The handler stands in for the usual
        // one and approves each shot with answer(true).
        gun.OnFire = (_, answer) =>
        {
            fired++;
            answer(true);
        };
        InputFeed.Press(Key.Space);
        GameLoop.StepFor(held);
        InputFeed.Release(Key.Space);
        // Leaves time for a remembered shot, and would also reveal one shot too many.
        GameLoop.StepFor(0.5);
        Assert.Equal(shots, fired);
    }

    [Fact]
    public void A_shot_leaves_the_muzzle_however_fast_the_tank_drives()
    {
        var gun = tank.Require<Shooting>();
        InputFeed.Press(Key.Up);
        GameLoop.StepFor(2);
        // The position is taken before the shot while the tank drives at speed. The shell must
        // appear there, not where the muzzle was some steps earlier.
        var muzzle = gun.GetFireTransform()!.Position;
        gun.ImediateFire();
        GameLoop.Step(Clock.PhysicsStep);
        Assert.InRange(Vector3.Distance(muzzle, Assert.Single(Scenes.FindAll<Trajectory>()).Position), 0, 0.5f);
    }

    /// <summary>
    /// The enemy's box reaches 2 units to each side along Z. A tap at 2.5 misses it by half a unit
    /// and must still count as a tap on the enemy.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2.5f)]
    public void A_guided_missile_follows_the_enemy_whom_the_player_taps_or_almost_taps(float aside)
    {
        tank.Require<PlayMove>().enableAutoFire = true;
        var enemy = PlaceBeforeMissiles(new Vector3(16, 0, 0));
        var pixel = Camera.Main!.WorldToScreen(enemy.Position + new Vector3(0, 0, aside));
        InputFeed.Click(new Vector2(pixel.X, pixel.Y));
        AssertIsHitOnTheRun(enemy);
    }

    /// <summary>
    /// The second number shifts the click along Z, the direction of flight, so 3 means a click
    /// ahead of the point at which a gun would aim.
    /// </summary>
    [Theory]
    [InlineData(6, 0)]
    [InlineData(18, 3)]
    public void A_click_on_any_part_of_a_passing_helicopter_hits_it(float distance, float aside)
    {
        tank.Require<PlayMove>().enableAutoFire = true;
        tank.Require<LandVehicle>().enableMoveTurrent = true;
        var helicopter = Pool.Take(AttackHelicopter.Template, new Vector3(distance, 7, -8));
        NetServer.Spawn(helicopter);
        // The helicopter starts at Z -8 and is at -2 after this second. It flies on after the
        // click, so a shot at the clicked place alone would come too late.
        Fly(1);
        var pixel = Camera.Main!.WorldToScreen(GunLaying.AimPointOf(helicopter) + new Vector3(0, 0, aside));
        InputFeed.Click(new Vector2(pixel.X, pixel.Y));
        Fly(3);
        Assert.True(helicopter.Require<Health>().currentHealth < helicopter.Require<Health>().startingHealth);

        void Fly(int seconds)
        {
            for (var i = 0; i < seconds * 60; i++)
            {
                // 0.1 units per step make 6 units in 60 steps.
                helicopter.Position += Vector3.UnitZ * (6f / 60);
                GameLoop.Step();
            }
        }
    }

    /// <summary>
    /// The enemy drives towards +Z, so an offset of -4 is a press behind it and 2 is one on its
    /// front part. Only the last case keeps the button down until the end.
    /// </summary>
    [Theory]
    [InlineData(12, 0, false)]
    [InlineData(22, -4, false)]
    [InlineData(22, 2, true)]
    public void A_press_on_any_part_of_a_passing_tank_or_slightly_behind_it_hits_it(float distance, float ahead, bool isHeld)
    {
        tank.Require<PlayMove>().enableAutoFire = true;
        tank.Require<LandVehicle>().enableMoveTurrent = true;
        var enemy = BattleTank.Template.Place(new Vector3(distance, 0.1f, -12));
        NetServer.Spawn(enemy);
        enemy.Require<LandVehicle>().vehicleID = "armorcar";
        enemy.Require<LandVehicle>().Enable();
        Drive(1);
        var pixel = Camera.Main!.WorldToScreen(GunLaying.AimPointOf(enemy) + new Vector3(0, 0, ahead));
        var health = enemy.Require<Health>();
        var before = health.currentHealth;
        Press(new Vector2(pixel.X, pixel.Y), byFinger: false);
        // The press must last for a few steps, so that it is seen before the release.
        Drive(0.1f);
        if (!isHeld)
            Release(new Vector2(pixel.X, pixel.Y), byFinger: false);
        // The enemy covers another 18 units in this time, so the gun has to follow it to hit.
        Drive(3);
        Assert.True(health.currentHealth < before);

        void Drive(float seconds)
        {
            for (var i = 0; i < seconds * 60; i++)
            {
                enemy.Position += Vector3.UnitZ * (6f / 60);
                GameLoop.Step();
            }
        }
    }

    /// <summary>
    /// The barrel stands 2 units beside the middle of the enemy, just at the end of its box, so
    /// both are candidates for the click. The exact comparison shows that the barrel was chosen.
    /// </summary>
    [Fact]
    public void A_click_on_a_barrel_beside_an_enemy_aims_at_the_barrel()
    {
        tank.Require<PlayMove>().enableAutoFire = true;
        PlaceBeforeMissiles(new Vector3(16, 0, 0));
        var barrel = Explosives.Barrel.Place(new Vector3(16, 0, 2));
        GameLoop.Step();
        var pixel = Camera.Main!.WorldToScreen(GunLaying.AimPointOf(barrel));
        InputFeed.Click(new Vector2(pixel.X, pixel.Y));
        GameLoop.Step();
        Assert.Equal(GunLaying.AimPointOf(barrel), tank.Require<AutoFire>().target);
    }

    [Fact]
    public void Of_two_enemies_near_the_tap_the_missile_follows_the_nearer_one()
    {
        tank.Require<PlayMove>().enableAutoFire = true;
        var enemy = PlaceBeforeMissiles(new Vector3(16, 0, 0));
        PlaceBeforeMissiles(new Vector3(16, 0, 5));
        // The tap is 1.6 units from the middle of the first enemy and 3.4 from that of the second.
        // The first then drives towards -Z, away from the other, so a missile after the wrong one
        // misses it.
        var pixel = Camera.Main!.WorldToScreen(enemy.Position + new Vector3(0, 0, 1.6f));
        InputFeed.Click(new Vector2(pixel.X, pixel.Y));
        AssertIsHitOnTheRun(enemy);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(8, false)]
    [InlineData(0, true)]
    public void A_held_press_fires_a_machine_gun_at_its_place_until_it_ends_even_while_the_tank_drives(float slope, bool byFinger)
    {
        // The slope tilts the ground along X, so the place under the pointer is no longer at Y 0
        // and the gun has to be raised or lowered for it.
        Scenes.FindAll<BoxCollider>().First(static box => box.Name == "ground").Object.Rotation =
            Rotations.FromEuler(0, 0, slope);
        tank.Require<PlayMove>().enableAutoFire = true;
        tank.Require<LandVehicle>().vehicleID = "hornet";
        tank.Require<LandVehicle>().enableMoveTurrent = true;
        GameLoop.StepFor(1);
        var fired = CountShots();
        Press(new Vector2(900, 300), byFinger);
        GameLoop.StepFor(7);
        // 50 to 80 shots in 7 seconds are about 7 to 11 per second.
        Assert.InRange(fired(), 50, 80);

        var before = tank.Require<AutoFire>().target;
        Move(new Vector2(500, 300), byFinger);
        GameLoop.StepFor(2);
        // The pointer has moved by 400 pixels, which is 400 / 24 = 16.7 units across the picture.
        // The aim must follow it without a new press.
        Assert.True(Vector3.Distance(before, tank.Require<AutoFire>().target) > 5);

        var count = fired();
        InputFeed.Press(Key.Up);
        GameLoop.StepFor(3);
        // While the tank drives, the turret may lose the target for moments, so fewer shots are
        // allowed here: 5 to 11 per second.
        Assert.InRange(fired() - count, 15, 34);

        Release(new Vector2(500, 300), byFinger);
        // A shot may still leave before the release is read, so the count is taken a little later.
        // After that, not one more may come.
        GameLoop.StepFor(0.2);
        count = fired();
        GameLoop.StepFor(1);
        Assert.Equal(count, fired());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_held_press_repeats_the_shots_of_a_gun_that_charges_as_the_fire_key_does(bool byFinger)
    {
        tank.Require<PlayMove>().enableAutoFire = true;
        tank.Require<LandVehicle>().enableMoveTurrent = true;
        GameLoop.StepFor(1);
        var fired = CountShots();
        InputFeed.Press(Key.Space);
        GameLoop.StepFor(8);
        InputFeed.Release(Key.Space);
        // Lets the gun recover, so that the press with the pointer starts under the same
        // conditions as the key did.
        GameLoop.StepFor(2);
        var byKey = fired();

        Press(new Vector2(760, 400), byFinger);
        GameLoop.StepFor(8);
        // Pressing for as long as the key was held must give about as many shots. The key's own
        // number is the measure, so the rate of the gun is not written down here.
        Assert.InRange(fired() - byKey, byKey - 1, byKey + 3);

        // Keys that turn the turret don't silence the gun.
        var before = fired();
        InputFeed.Press(Key.W);
        GameLoop.StepFor(4);
        InputFeed.Release(Key.W);
        Assert.InRange(fired() - before, 2, 5);

        // After a death, a press that is still held fires again.
        tank.Require<PlayMove>().enableMoviment = false;
        // A shot that was already on its way may still leave in this second; the three seconds
        // after it must be silent.
        GameLoop.StepFor(1);
        before = fired();
        GameLoop.StepFor(3);
        Assert.Equal(before, fired());
        // No new press is sent. The one from before is still held and must take effect again by
        // itself.
        tank.Require<PlayMove>().enableMoviment = true;
        GameLoop.StepFor(4);
        Assert.InRange(fired() - before, 2, 5);

        Release(new Vector2(760, 400), byFinger);
        GameLoop.StepFor(2);
        // The count is taken two seconds after the release, when no remembered shot is left.
        before = fired();
        GameLoop.StepFor(3);
        Assert.Equal(before, fired());
    }

    /// <summary>The first gun loads for a second; the other is a launcher that is empty.</summary>
    [Theory]
    [InlineData("armorcar", 0.05, 1)]
    [InlineData("armorcar", 2.5, 2)]
    [InlineData("falcon", 0.05, 1)]
    public void A_click_while_the_gun_loads_gets_its_shot_as_soon_as_the_gun_is_ready(string id, double held, int shots)
    {
        tank.Require<PlayMove>().enableAutoFire = true;
        tank.Require<LandVehicle>().vehicleID = id;
        tank.Require<LandVehicle>().enableMoveTurrent = true;
        GameLoop.StepFor(1);
        var gun = tank.Require<Shooting>();
        // Fires at least once, so that a gun without mounted shells is loading too, and goes on
        // until a launcher with several shells is empty.
        do
        {
            gun.ImediateFire();
            GameLoop.StepFor(0.05);
        }
        while (gun.MountedShells.Count > 0);
        // Counting starts only now, so the shots that emptied the gun are left out.
        var fired = CountShots();
        Press(new Vector2(760, 400), byFinger: false);
        GameLoop.StepFor(held);
        Release(new Vector2(760, 400), byFinger: false);
        GameLoop.StepFor(4);
        Assert.Equal(shots, fired());
    }

    [Fact]
    public void A_click_means_the_place_that_the_player_saw_there_although_the_picture_moves()
    {
        tank.Require<PlayMove>().enableAutoFire = true;
        var place = new Vector3(8, 0, 6);
        var pixel = Camera.Main!.WorldToScreen(place);
        // The pixel was worked out before this shift by 3 units. Taken with the new picture, it
        // would mean a place 3 units further along Z, far outside the tolerance of 0.1.
        Camera.Main.Object.Position += new Vector3(0, 0, 3);
        InputFeed.Click(new Vector2(pixel.X, pixel.Y));
        GameLoop.Step();
        Assert.Equal(0, Vector3.Distance(place, tank.Require<AutoFire>().target), 0.1f);
    }

    /// <summary>
    /// After 0.3 seconds the picture has moved by 18 * 0.5 = 9 units and the press still means the
    /// enemy; after 2 seconds and 60 units it no longer does. An offset of 5 units is 5 * 24 = 120
    /// pixels, a quarter of an inch at 480 dots per inch, which a finger covers but a mouse pointer
    /// does not.
    /// </summary>
    [Theory]
    [InlineData(0.3, 0, false, true)]
    [InlineData(0.3, 0, true, true)]
    [InlineData(2, 0, true, false)]
    [InlineData(0, 5, false, false)]
    [InlineData(0, 5, true, true)]
    public void A_press_means_the_enemy_who_was_seen_there_a_moment_ago_or_is_hidden_by_the_finger(
        double late, float aside, bool byFinger, bool isMeant)
    {
        Window.DotsPerInch = 480;
        tank.Require<PlayMove>().enableAutoFire = true;
        var enemy = PlaceBeforeMissiles(new Vector3(16, 0, 0));
        var pixel = Camera.Main!.WorldToScreen(GunLaying.AimPointOf(enemy) + new Vector3(0, 0, aside));
        for (var i = 0; i < late * 60; i++)
        {
            // The picture glides on after the player has stopped.
            Camera.Main.Object.Position += new Vector3(0, 0, 0.5f);
            GameLoop.Step();
        }
        Press(new Vector2(pixel.X, pixel.Y), byFinger);
        GameLoop.Step();
        var target = tank.Require<AutoFire>().target;
        // The target counts as the enemy if it is within 1 unit of its aim point.
        Assert.Equal(isMeant, Vector3.Distance(GunLaying.AimPointOf(enemy), target) < 1);
    }

    [Fact]
    public void A_guided_missile_follows_the_enemy_at_whom_the_gun_points()
    {
        // The tank faces +Z at the start, so this enemy is straight ahead. Nothing is clicked, and
        // the direction of the gun alone must choose the target.
        var enemy = PlaceBeforeMissiles(new Vector3(0, 0, 16));
        InputFeed.Tap(Key.Space);
        AssertIsHitOnTheRun(enemy);
    }

    [Fact]
    public void Taps_on_the_ground_aim_but_not_those_on_the_controls()
    {
        StartOptions.Read(["-touch"]);
        TouchControls.Place();
        TouchControl.AreEnabled = true;
        var aim = tank.Require<AutoFire>();
        var player = tank.Require<PlayMove>();
        player.enableAutoFire = true;
        GameLoop.StepFor(0.2);

        var button = TouchJoystick.Instance!.m_ButtonA!;
        // Looks through the pixels of the 1280 by 720 window, row by row, for the first one that
        // the button covers.
        var onControl = Enumerable.Range(0, 1280 * 720).Select(i => new Vector2(i % 1280, i / 1280)).First(button.Contains);
        InputFeed.Touch(7, TouchPhase.Began, onControl);
        GameLoop.Step();
        // The finger slides from the button to open ground without being lifted. It still belongs
        // to the button and must not aim.
        InputFeed.Touch(7, TouchPhase.Moved, new Vector2(640, 200));
        GameLoop.Step();
        Assert.False(aim.seekTarget);
        // Ends this touch before the same finger number is used for the tap.
        InputFeed.Touch(7, TouchPhase.Cancelled, new Vector2(640, 200));
        GameLoop.StepFor(0.1);

        InputFeed.Tap(new Vector2(640, 200), 7);
        GameLoop.StepFor(0.05);
        Assert.True(aim.seekTarget);
        Assert.Equal(Clock.GameTime, player.lastInputState, 0.1);
        // The tap aims at the surface of the ground, which is at Y 0.
        Assert.Equal(0, aim.target.Y, 0.01f);

        // A player who turns the turret with keys ends its automatic turn to the tapped place.
        InputFeed.Press(Key.A);
        GameLoop.StepFor(0.05);
        Assert.False(aim.seekTarget);

        // A control that is switched off must not catch the pointer, although its button still
        // covers this pixel. This also puts the static switch back for later tests.
        TouchControl.AreEnabled = false;
        Assert.False(PlayMove.IsPointerOverUIObject(onControl));
    }

    [Fact]
    public void The_touch_controls_have_the_sizes_that_the_player_chose_and_only_those_for_which_there_is_a_use()
    {
        StartOptions.Read(["-touch"]);
        TouchControls.Place();
        var controls = TouchJoystick.Instance!;
        var player = PlayerDataManager.Instance!;
        player.LeftThumbstickSize = 1;
        player.RightThumbstickSize = 2;
        MyInputManager.Instance!.AssingDeviceToPlayer(1, InputDevices.Touch);
        controls.LoadPositionAndSize();
        // The chosen sizes are 1 and 2, so the right stick must be twice as large as the left one,
        // whatever their basic size is.
        Assert.Equal(2, controls.m_RStick!.Size / controls.m_LStick!.Size, 0.01f);
        Assert.True(controls.m_RStick.KnobRange > controls.m_LStick.KnobRange);

        var vehicle = tank.Require<LandVehicle>();
        // Both rounds use the same vehicle and controls, so the second shows that hidden controls
        // come back.
        foreach (var hasTurret in new[] { false, true })
        {
            vehicle.enableMoveTurrent = hasTurret;
            tank.Require<SecondaryWeapon>().ChangeSecondaryWeapon(
                new TankTypeDefinition(), hasTurret ? [new ArtefactDefinition { artefactType = ArtefactType.TankMine }] : []);
            tank.Require<MyInput>().MakeVisibleInvisibleTouchBtns();
            // The turret and the mine come and go together, so three controls must follow them,
            // while the left stick is there in both rounds.
            Assert.Equal(
                (hasTurret, hasTurret, hasTurret, true),
                (controls.m_RStick.Enabled, controls.m_ButtonY!.Enabled, controls.m_ButtonB!.Enabled, controls.m_LStick.Enabled));
        }
    }

    [Fact]
    public void A_thumb_that_took_the_stick_while_the_gun_fired_aims_at_nothing_afterwards()
    {
        StartOptions.Read(["-touch"]);
        TouchControls.Place();
        TouchControl.AreEnabled = true;
        tank.Require<PlayMove>().enableAutoFire = true;
        var stick = TouchJoystick.Instance!.m_LStick!;
        stick.Size = 200;
        stick.Offset = new Vector2(200);
        GameLoop.StepFor(0.2);

        InputFeed.Press(Key.Space);
        GameLoop.StepFor(0.2);
        // The thumb comes down while the fire key is held and stays down after the key is
        // released, so the press is still there when the gun falls silent.
        InputFeed.Touch(7, TouchPhase.Began, stick.Rect.ScreenArea.Centre);
        GameLoop.StepFor(0.1);
        InputFeed.Release(Key.Space);
        GameLoop.StepFor(2);
        // Zero is the value of a target that has not been set, so the thumb on the stick has not
        // aimed even once.
        Assert.Equal(Vector3.Zero, tank.Require<AutoFire>().target);
    }

    /// <summary>
    /// Replaces the handler of the gun, so only the counter from the latest call goes on counting.
    /// The returned function reads the current number each time it is called, and tests compare two
    /// readings.
    /// </summary>
    private Func<int> CountShots()
    {
        var fired = 0;
        tank.Require<Shooting>().OnFire = (_, answer) =>
        {
            fired++;
            answer(true);
        };
        return () => fired;
    }

    /// <summary>
    /// Presses and stays down until Release is called with the same byFinger. The finger has the
    /// number 7 in all three helpers, as a touch is recognised by it. The mouse has to be moved
    /// first, because its press carries no position.
    /// </summary>
    private static void Press(Vector2 at, bool byFinger)
    {
        if (byFinger)
        {
            InputFeed.Touch(7, TouchPhase.Began, at);
            return;
        }
        InputFeed.MoveMouse(at);
        InputFeed.Press(MouseButton.Left);
    }

    private static void Move(Vector2 at, bool byFinger)
    {
        if (byFinger)
            InputFeed.Touch(7, TouchPhase.Moved, at);
        else
            InputFeed.MoveMouse(at);
    }

    /// <summary>
    /// The mouse is released where it was last moved to; the place matters for a finger only.
    /// </summary>
    private static void Release(Vector2 at, bool byFinger)
    {
        if (byFinger)
            InputFeed.Touch(7, TouchPhase.Ended, at);
        else
            InputFeed.Release(MouseButton.Left);
    }

    /// <summary>
    /// Gives the tank its guided missiles and places an enemy that stands still until a test moves
    /// it. Its box is 2.4 wide, 2 high and 4 long along Z, and stands on the ground. The steps at
    /// the end let the new vehicle and the box take effect before a test aims.
    /// </summary>
    private SceneObject PlaceBeforeMissiles(Vector3 at)
    {
        tank.Require<LandVehicle>().vehicleID = "falcon";
        var enemy = Spawn(static enemy =>
        {
            enemy.Layer = GameLayers.Vehicles;
            enemy.Add(new BoxCollider { Centre = Vector3.UnitY, Size = new Vector3(2.4f, 2, 4) });
            enemy.Add<HealthCustom>();
            enemy.Add<dummyEntity>();
        }, at);
        GameLoop.StepFor(0.2);
        return enemy;
    }

    /// <summary>Drives the enemy out of the line of fire, and expects that the missile hits it all the same.</summary>
    private void AssertIsHitOnTheRun(SceneObject enemy)
    {
        // A level direction at right angles to the line of fire. For an enemy at (16, 0, 0) it is
        // -Z, for one at (0, 0, 16) it is +X.
        var aside = Vector3.Cross(Vector3.UnitY, Vector3.Normalize(enemy.Position - tank.Position));
        // The enemy covers 240 * 0.1 = 24 units, far more than its own length, so a missile that
        // flew straight on would miss it.
        for (var i = 0; i < 240; i++)
        {
            enemy.Position += aside * (6f / 60);
            GameLoop.Step();
        }
        Assert.True(enemy.Require<HealthCustom>().currentHealth < 100);
    }
}
