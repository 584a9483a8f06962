/*
 * Sends simulated keys, clicks, taps and pad input into a running battle and checks how the tank,
 * its gun, the panels and the messages respond. A test starts a match or battle, prepares the
 * scene with floors, walls or bots that stand still, sends input through InputFeed and then lets
 * GameLoop advance, because input takes effect only while the loop runs. Press holds a key until
 * Release, so what is pressed stays down over many steps. Results are read from the player's tank,
 * the current panel, toasts and advice. FireAt, FindAdvice and GunAside serve several tests.
 */
using Ironvale.Combat.Control;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Effects;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Physics;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Rules;
using Ironvale.Profile;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

/// <summary>Keys, buttons and clicks control the tank during a match, whatever the player pressed before.</summary>
public class BattleControlTests : MatchTest
{
    /// <summary>
    /// Input for the random battle below. Some of these keys also operate panels, such as Enter and
    /// Space. Escape is missing because it opens the pause.
    /// </summary>
    private static readonly Key[] TankKeys =
    [
        Key.Up, Key.Down, Key.Left, Key.Right, Key.W, Key.A, Key.S, Key.D,
        Key.Space, Key.B, Key.Enter, Key.Tab, Key.Q, Key.E, Key.C, Key.Digit1,
    ];

    /// <summary>
    /// The left stick isn't listed, because the random battle pushes it in a direction instead of
    /// pressing it.
    /// </summary>
    private static readonly PadControl[] TankControls =
    [
        PadControl.Action1,
        PadControl.Action2,
        PadControl.Action3,
        PadControl.Action4,
        PadControl.LeftBumper,
        PadControl.RightBumper,
        PadControl.LeftTrigger,
        PadControl.RightTrigger,
        PadControl.DPadUp,
        PadControl.DPadDown,
        PadControl.DPadLeft,
        PadControl.DPadRight,
        PadControl.RightStickButton,
    ];

    /// <summary>
    /// The first number is the width of the wall and the second how far its middle lies to the
    /// right of the tank's way. A wall 4 wide can be passed, one 20 wide can't.
    /// </summary>
    [Theory]
    [InlineData(4, 0, true)]
    [InlineData(4, 1, true)]
    [InlineData(4, -1, true)]
    [InlineData(20, 0, false)]
    public void A_tank_that_is_driven_against_something_short_goes_around_it(float width, float aside, bool passes)
    {
        StartBattle("FreeForAll", tanks: 1);
        // The floor hangs high above the level, so that nothing but the wall is in the way. Its
        // top is at 50.5, and the tank is put just above it and settles during the next half
        // second.
        var floor = new SceneObject("Floor") { Layer = GameLayers.Ground, Position = new Vector3(0, 50, 0) };
        floor.Add(new BoxCollider { Size = new Vector3(60, 1, 60) });
        Own.m_Instance.Position = new Vector3(0, 50.6f, 0);
        GameLoop.StepFor(0.5);
        // The tank faces away from the camera, along the ground. The wall is set up along this
        // direction, and the way driven is measured along it.
        var ahead = Vectors.AlongGround(Camera.Main!.Object.Forward);
        Own.m_Instance.Rotation = Rotations.Look(ahead);
        var wall = new SceneObject("Wall") { Layer = GameLayers.Destructible };
        wall.SetPose(
            new Vector3(0, 51.1f, 0) + ahead * 8 + Camera.Main.Object.Right * aside, Rotations.Look(ahead));
        wall.Add(new BoxCollider { Size = new Vector3(width, 1.3f, 1.1f) });
        InputFeed.Press(Key.Up);
        GameLoop.StepFor(4.5);
        InputFeed.Release(Key.Up);
        // The tank started at x = 0 and z = 0 and the direction is level, so this product is the
        // distance driven. The far side of the wall is at 8.55, so more than 12 means that the
        // tank has got past it.
        var driven = Vector3.Dot(Own.m_Instance.Position, ahead);
        Assert.Equal(passes, driven > 12);
        // Positive means to the right. If the wall is shifted to the right, aside = 1, the tank
        // has to pass on the left, so the product below must not be positive. With aside = 0
        // either side is right.
        var moved = Vector3.Dot(Own.m_Instance.Position, Camera.Main.Object.Right);
        Assert.InRange(MathF.Abs(moved), 0, 5.5f);
        // It takes the shorter way.
        Assert.True(moved * aside <= 0);
    }

    [Fact]
    public void After_a_click_on_pause_the_fire_key_fires_and_pause_opens_on_continue_again()
    {
        StartMatch("FreeForAll");
        // The second round shows that the pause begins at "Resume" again, although "Leave" had the
        // focus in the first.
        for (var i = 0; i < 2; i++)
        {
            Click("Pause");
            Assert.True(Windows.abandonGamePanelActive());
            // After the click nothing has the focus, so this first press only gives it to
            // "Resume". The next one moves it on to "Leave".
            InputFeed.Tap(Key.Right);
            GameLoop.StepFor(0.5);
            Assert.Equal("Resume", Focus.Current?.Name);
            // The panel doesn't remember that "Leave" had the focus, so the next pause begins at "Resume" again.
            InputFeed.Tap(Key.Right);
            GameLoop.StepFor(0.2);
            Assert.Equal("Leave", Focus.Current?.Name);
            Click("Resume");
            Assert.False(Windows.abandonGamePanelActive());
        }
        // If a button had kept the focus, Space would press that button and open a panel instead
        // of firing.
        for (var i = 0; i < 5; i++)
        {
            InputFeed.Tap(Key.Space);
            GameLoop.StepFor(0.3);
            Assert.Null(Focus.Current);
            Assert.Same(Windows.m_HUDPanel, Windows.currentPanel);
        }
    }

    /// <summary>The Boar has no turret, so it has to turn as a whole, also while its player drives elsewhere.</summary>
    [Theory]
    [InlineData("boar", false)]
    [InlineData("boar", true)]
    [InlineData("rhino", true)]
    public void A_click_on_an_enemy_makes_a_driving_tank_turn_its_gun_and_hit_it(string vehicle, bool enemyDrives)
    {
        StartBattle("FreeForAll", tanks: 2);
        new SceneObject("Peace").Add<Peace>();
        // A wide floor far above the level gives both tanks free ground without obstacles or
        // cover.
        var floor = new SceneObject("Floor") { Layer = GameLayers.Ground, Position = new Vector3(0, 50, 0) };
        floor.Add(new BoxCollider { Size = new Vector3(200, 1, 200) });
        Own.m_LandVehicle!.vehicleID = vehicle;
        // With this setting a click makes the gun turn to the clicked place and fire there. The
        // tests that click on targets switch it on first.
        Own.m_PlayMove!.enableAutoFire = true;
        var enemy = Bots.First();
        var hits = 0;
        enemy.m_Health!.onTakeDamage += (_, _, _) => hits++;
        var right = Camera.Main!.Object.Right;
        // The enemy's line runs parallel to the way of the player's tank, 14 to the side of it.
        var beside = new Vector3(0, 50.6f, 0) + Vector3.Cross(right, Vector3.UnitY) * 14;
        Own.m_Instance.Position = new Vector3(0, 50.6f, 0) - right * 6;
        GameLoop.StepFor(0.5);
        // Each of the eight rounds has one click and so at most one expected hit. At the end up to
        // two misses are allowed.
        for (var click = 0; click < 8; click++)
        {
            // The direction alternates, so the tank keeps driving but stays in the same area.
            var steering = click % 2 == 0 ? Key.Right : Key.Left;
            InputFeed.Press(steering);
            for (var frame = 0; frame < 75; frame++)
            {
                // A driving enemy moves by 1/15 in each frame. Over the 600 frames it goes from
                // -20 to nearly 20 and so passes the player's tank.
                var along = enemyDrives ? (click * 75 + frame) / 15f - 20 : 0;
                // The health is refilled in each frame, so that the enemy outlives the hits and
                // the counter goes on.
                enemy.m_Health.currentHealth = enemy.m_Health.startingHealth;
                // The pose is set in each frame too, so neither the enemy's own driving nor a hit
                // can move it off its line.
                enemy.m_Instance.SetPose(beside + right * along, Rotations.Look(right));
                // By now the tank is driving. The other 54 frames of the round remain for turning,
                // firing and the flight of the shell.
                if (frame == 20)
                    InputFeed.Click(Camera.Main.WorldToScreen(enemy.m_Instance.Position).AsVector2());
                GameLoop.Step();
            }
            InputFeed.Release(steering);
        }
        Assert.InRange(hits, 6, 8);
    }

    /// <summary>The player has clicked on an enemy behind the tank, to whom the whole tank turns.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_tank_without_a_turret_obeys_steering_that_begins_after_a_click_or_when_a_wall_blocks_its_turn(bool isBlocked)
    {
        StartBattle("FreeForAll", tanks: 2);
        new SceneObject("Peace").Add<Peace>();
        var floor = new SceneObject("Floor") { Layer = GameLayers.Ground, Position = new Vector3(0, 50, 0) };
        floor.Add(new BoxCollider { Size = new Vector3(200, 1, 200) });
        var own = Own.m_Instance;
        Own.m_LandVehicle!.vehicleID = "boar";
        Own.m_PlayMove!.enableAutoFire = true;
        // The tank faces the camera's right, so the click 12 to the left lies straight behind it.
        own.SetPose(new Vector3(0, 50.6f, 0), Rotations.Look(Camera.Main!.Object.Right));
        GameLoop.StepFor(0.5);
        // Here the key is held before the click, so it is no new command and must not cancel the
        // order to fire.
        if (isBlocked)
        {
            InputFeed.Press(Key.Right);
            // The tank can neither drive nor turn.
            Own.m_LandVehicle.turnSpeed = Own.m_LandVehicle.speed = 0;
            GameLoop.StepFor(0.2);
        }
        InputFeed.Click(Camera.Main.WorldToScreen(own.Position - Camera.Main.Object.Right * 12).AsVector2());
        GameLoop.StepFor(0.1);
        // In both cases the click is accepted at first. What follows has to end the search for the
        // target.
        Assert.True(Own.autoFire!.seekTarget);
        if (!isBlocked)
            InputFeed.Press(Key.Up);
        // A blocked tank needs a while to notice that it doesn't turn any nearer. Steering that
        // begins after the click takes effect almost at once.
        GameLoop.StepFor(isBlocked ? 1 : 0.1);
        Assert.False(Own.autoFire.seekTarget);
    }

    /// <summary>In the first case the turret can't turn. In the second, the shells don't fly far enough.</summary>
    [Theory]
    [InlineData(true, "Geral.CantAim")]
    [InlineData(false, "Geral.OutOfReach")]
    public void A_player_who_clicks_where_the_gun_cannot_fire_is_told_why(bool isStuck, string reason)
    {
        StartMatch("FreeForAll");
        var own = GameManager.OwnTank!;
        own.m_PlayMove!.enableAutoFire = true;
        if (isStuck)
            own.m_Instance.Require<LandVehicle>().turretSpeed = 0;
        else
            own.m_Shooting!.maxLaunchForce = own.m_Shooting.minLaunchForce = 1;
        // The direction is kept from the start, so the clicks go to the same side of the tank even
        // if its hull turns.
        var forward = own.m_Instance.Forward;
        // The clicks are repeated for 1.8 seconds, which gives the game time to notice that no
        // shot can follow.
        for (var i = 0; i < 6; i++)
        {
            InputFeed.Click(Camera.Main!.WorldToScreen(own.m_Instance.Position - forward * 7).AsVector2());
            GameLoop.StepFor(0.3);
        }
        Assert.True(WindowsManager.ExistToast(Strings.GetValue(reason)));
    }

    /// <summary>
    /// A turret that turns no faster than the hull of a driving tank gets no nearer to its target, though nothing stops it.
    /// </summary>
    [Fact]
    public void A_player_who_drives_while_the_gun_turns_is_not_told_that_it_is_stuck()
    {
        StartMatch("FreeForAll");
        var own = GameManager.OwnTank!;
        own.m_PlayMove!.enableAutoFire = true;
        // The turret can't turn at all, as in the test before, which expects the message. The
        // difference is that this tank is driving when the click comes.
        own.m_Instance.Require<LandVehicle>().turretSpeed = 0;
        // The key stays down until the end, so the tank drives before the click as well as after
        // it.
        InputFeed.Press(Key.Up);
        GameLoop.StepFor(1);
        InputFeed.Click(Camera.Main!.WorldToScreen(own.m_Instance.Position - own.m_Instance.Forward * 7).AsVector2());
        GameLoop.StepFor(1.5);
        Assert.False(WindowsManager.ExistToast(Strings.GetValue("Geral.CantAim")));
    }

    /// <summary>
    /// The enemy stands 10 metres ahead. The wall is as high as a tank, and stands the given number of metres before the muzzle.
    /// </summary>
    [Theory]
    [InlineData(2, "", 1, true)]
    [InlineData(2, "shots can break the wall", 3, true)]
    [InlineData(2, "shots can break the wall", 1, false)]
    [InlineData(14, "", 3, false)]
    [InlineData(3.5f, "the blast reaches the enemy", 3, false)]
    [InlineData(2, "the blast reaches another enemy", 3, false)]
    [InlineData(40, "the enemy is below the edge of a cliff", 1, true)]
    public void A_player_whose_shots_at_an_enemy_all_burst_on_the_way_is_told_why(
        float away, string special, int shots, bool isTold)
    {
        StartMatch("FreeForAll");
        var own = Own.m_Instance;
        Own.m_PlayMove!.enableAutoFire = true;
        // Taken before the tank is raised, so in the case of the cliff the enemy stays on the
        // ground below.
        var enemyPlace = own.Position + own.Forward * 10;
        if (special.Contains("cliff"))
        {
            var cliff = new SceneObject("Cliff") { Layer = GameLayers.Ground, Position = own.Position };
            // The block is 8 high and centred on the tank's old position, so its top is 4 above
            // that. The tank is put at 4.1 and drops onto it before the muzzle is read.
            cliff.Add(new BoxCollider { Size = new Vector3(12, 8, 12) });
            own.Position += Vector3.UnitY * 4.1f;
            GameLoop.StepFor(1);
        }
        var muzzle = Own.m_Shooting!.GetFireTransform()!;
        var wall = new SceneObject("Wall")
        {
            Layer = special.Contains("break") ? GameLayers.Destructible : GameLayers.Environment,
        };
        // The distance counts from the muzzle. At 2 the wall stops the shells, but at 14 and 40 it
        // stands behind the enemy, who is 10 ahead of the tank, and so blocks nothing.
        wall.SetPose(muzzle.Position + own.Forward * away, own.Rotation);
        wall.Add(new BoxCollider { Size = new Vector3(4, 3, 0.5f) });
        var (enemy, other) = (Bots.First().m_Instance, Bots.Last().m_Instance);
        foreach (var bot in Bots)
        {
            // The bots must not die, or the shots would lose their target. They can't move, and
            // they wait far behind the tank, out of reach of the blasts.
            bot.m_Health!.startingHealth = bot.m_Health.currentHealth = 1e6f;
            bot.m_Instance.Require<Body>().IsKinematic = true;
            bot.m_Instance.Position = own.Position - own.Forward * 60;
        }
        enemy.Position = enemyPlace;
        // Another enemy beside the wall is caught by the blast, so the shot wasn't in vain and no
        // message is due.
        if (special.Contains("another"))
            other.Position = wall.Position + own.Right * 3;
        // One shot is enough for the message at a wall that can't be broken. At one that shots
        // might break, it comes only after several, so the same wall is tried with one shot and
        // with three.
        FireAt(enemy, shots);
        Assert.Equal(isTold, IsTold());
        if (!isTold)
            return;
        // After a hit, the next obstacle brings the message back without a pause.
        enemy.Position = own.Position + own.Right * 10;
        // There is no wall on the right, so these shots hit, and the message has to go.
        FireAt(enemy, 3);
        Assert.False(IsTold());
        enemy.Position = enemyPlace;
        FireAt(enemy, shots);
        Assert.True(IsTold());
        // The message also ends with the tank to which it applies.
        Own.m_Health!.StartSelfDestory(0);
        GameLoop.StepFor(0.5);
        Assert.False(IsTold());

        static bool IsTold() => WindowsManager.ExistToast(Strings.GetValue("Geral.ShotBlocked"));
    }

    [Fact]
    public void A_click_at_an_enemy_whose_hull_is_half_hidden_behind_a_rim_hits_the_upper_half()
    {
        StartMatch("FreeForAll");
        var own = Own.m_Instance;
        Own.m_PlayMove!.enableAutoFire = true;
        var enemy = Bots.First().m_Instance;
        foreach (var bot in Bots)
        {
            bot.m_Instance.Require<Body>().IsKinematic = true;
            bot.m_Instance.Position = own.Position - own.Forward * 60;
        }
        enemy.SetPose(own.Position + own.Forward * 11, own.Rotation);
        var rim = new SceneObject("Rim") { Layer = GameLayers.Ground };
        rim.SetPose(own.Position + own.Forward * 6.5f, own.Rotation);
        // Height of the point at which the gun aims, measured from the player's tank. The box is
        // centred at the tank's height, so half of its height shows. With a middle of 0.7 it is 3
        // high and ends at 1.5, which is 0.8 above the point of aim.
        var middle = GunLaying.AimPointOf(enemy).Y - own.Position.Y;
        rim.Add(new BoxCollider { Size = new Vector3(8, 2 * (middle + 0.8f), 0.5f) });
        var bursts = new List<float>();
        // Records how far ahead of the tank each shell bursts. The rim ends at 6.75 and the
        // enemy's middle is at 11, so 7 to 11 means that the shell cleared the rim and didn't pass
        // the enemy.
        Own.m_Shooting!.Burst += shell => bursts.Add(Vector3.Dot(shell.Position - own.Position, own.Forward));
        FireAt(enemy, 2);
        // The next check would pass on an empty list, so at least one shell must have burst.
        Assert.NotEmpty(bursts);
        Assert.All(bursts, static way => Assert.InRange(way, 7, 11));
    }

    /// <summary>
    /// Clicks on the enemy once per shot. The pause of 1.2 seconds leaves time to turn the gun,
    /// fire and load again. The place on the screen is worked out anew each time, because the
    /// camera may have moved. Callers must have set enableAutoFire.
    /// </summary>
    private static void FireAt(SceneObject enemy, int shots)
    {
        for (var i = 0; i < shots; i++)
        {
            InputFeed.Click(Camera.Main!.WorldToScreen(enemy.Position).AsVector2());
            GameLoop.StepFor(1.2);
        }
    }

    [Fact]
    public void After_a_click_at_a_place_behind_the_tank_the_gun_stays_there_until_the_player_drives_on()
    {
        StartMatch("FreeForAll");
        Own.m_PlayMove!.enableAutoFire = true;
        var place = Own.m_Instance.Position - Own.m_Instance.Forward * 9;
        InputFeed.Click(Camera.Main!.WorldToScreen(place).AsVector2());
        GameLoop.StepFor(4);
        // The gun still points backwards long after the shot. Driving on then brings it to within
        // 20 degrees of straight ahead.
        Assert.InRange(GunAside(), 150, 180);
        InputFeed.Press(Key.Up);
        GameLoop.StepFor(2);
        Assert.InRange(GunAside(), 0, 20);
    }

    /// <summary>The advice counts as read only after it was visible for long enough, not when the tank was destroyed.</summary>
    [Fact]
    public void A_player_who_fires_aside_while_driving_reads_how_to_turn_the_gun_ahead_until_that_was_read_once()
    {
        const string advice = "Geral.GunPointsAside";
        StartMatch("FreeForAll");
        FireAside();
        GameLoop.StepFor(2);
        // The advice has to be there and fully opaque. If there is none, the value is null and the
        // check fails too.
        Assert.Equal(1, FindAdvice(advice)?.m_Group.Alpha);
        Own.m_Health!.StartSelfDestory(0);
        GameLoop.StepFor(1);
        Assert.Null(FindAdvice(advice));
        Assert.False(kvPlayerPrefs.HasRead(advice));

        // Waits for the player's next tank, until it can be driven.
        StepUntil(() => Own is { IsAlive: true, m_PlayMove.enableMoviment: true }, 20);
        // Two advices never follow each other closely.
        GameLoop.StepFor(10);
        FireAside();
        // This time the tank survives, so the advice stays long enough to be remembered as read.
        // The third shot to the side must then bring none.
        StepUntil(() => kvPlayerPrefs.HasRead(advice), 10);
        GameLoop.StepFor(1);
        FireAside();
        Assert.Null(FindAdvice(advice));

        void FireAside()
        {
            // Sets the turret directly to a right angle, so that no aiming is needed before the
            // shot. The shot must come while the tank drives, so the key for driving is released
            // last.
            Own.m_LandVehicle!.render!.m_Turrent!.LocalRotation = Rotations.FromEuler(0, 90, 0);
            InputFeed.Press(Key.Up);
            InputFeed.Tap(Key.Space);
            GameLoop.StepFor(0.3);
            InputFeed.Release(Key.Up);
        }
    }

    /// <summary>After a click the gun measures the distance itself, but the enemy may drive away meanwhile.</summary>
    [Theory]
    [InlineData(26, false, true)]
    [InlineData(9, false, false)]
    [InlineData(26, true, false)]
    public void A_player_whose_short_press_fires_short_of_an_enemy_reads_how_to_shoot_farther(
        float away, bool clicks, bool isTold)
    {
        StartMatch("FreeForAll");
        var enemy = Bots.First().m_Instance;
        enemy.Require<Body>().IsKinematic = true;
        enemy.Position = Own.m_Instance.Position + Own.m_Instance.Forward * away;
        // The enemy has just been moved, so the camera is set up anew before a place on the screen
        // is worked out.
        Scenes.FindFirst<CameraControl>()!.SetStartPositionAndSize();
        Own.m_PlayMove!.enableAutoFire = true;
        // The time of the last shot before this one. The shot has left once FiredAt differs from
        // it.
        var fired = Own.m_Shooting!.FiredAt;
        if (clicks)
        {
            // The click lies 12 before the enemy, at 14 if the enemy is 26 away. The shot falls
            // short here too, but the player chose the place, so no advice is due.
            var before = Own.m_Instance.Position + Own.m_Instance.Forward * (away - 12);
            InputFeed.Click(Camera.Main!.WorldToScreen(before).AsVector2());
            StepUntil(() => Own.m_Shooting.FiredAt != fired, 3);
        }
        else
        {
            // The length of the press sets the range. After a tenth of a second the shell falls
            // far short of 26 but not of 9.
            InputFeed.Press(Key.Space);
            GameLoop.StepFor(0.1);
            InputFeed.Release(Key.Space);
        }
        GameLoop.StepFor(0.2);
        Assert.Equal(isTold, FindAdvice("Geral.ShotFellShort") is not null);
    }

    /// <summary>Usually the advice appears below the tank.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_advice_leaves_the_arrow_above_a_target_to_be_seen(bool hasArrow)
    {
        StartMatch("FreeForAll");
        // The camera must stand still, because the places on the screen are worked out once and
        // compared later.
        Scenes.FindFirst<CameraControl>()!.Enabled = false;
        var own = Camera.Main!.WorldToScreen(Own.m_Instance.Position).AsVector2();
        // The bots go to a corner, so that none of them influences where the advice appears.
        foreach (var bot in Bots)
            Put(bot, new Vector2(40, 40));
        // The mark stands 140 pixels below the tank, where the advice would otherwise lie.
        if (hasArrow)
            MissionArrow.OfPlace.Place(Camera.Main.ScreenToWorld(new Vector3(own.X, own.Y - 140, 80)));
        GameLoop.StepFor(0.1);
        OwnMoments.Advise("Geral.ShotFellShort", Own.m_Instance);
        GameLoop.StepFor(1);
        var advice = FindAdvice("Geral.ShotFellShort")!;
        Assert.Equal(1, advice.m_Group.Alpha);
        // Without the arrow the plate's middle is more than 50 pixels below the tank. With it, the
        // plate has to be elsewhere.
        Assert.Equal(!hasArrow, advice.m_Plate.ScreenArea.Centre.Y < own.Y - 50);
        Assert.False(ScreenPlace.IsAnyIn(advice.m_Plate.ScreenArea, OverBattle.Guide));
    }

    /// <summary>
    /// Finds an advice by its translated text and gives null if it isn't shown. It throws if the
    /// same advice is shown twice, so a duplicate fails the test.
    /// </summary>
    private static TankAdvice? FindAdvice(string key) =>
        Scenes.FindAll<TankAdvice>().SingleOrDefault(advice => advice.m_Text.Text == Strings.GetValue(key));

    /// <summary>
    /// The angle between gun and hull in degrees, without a sign: 0 is straight ahead and 180
    /// straight back.
    /// </summary>
    private static float GunAside() => Rotations.Angle(Own.m_Shooting!.GetFireTransform()!.Forward, Own.m_Instance.Forward);

    [Fact]
    public void A_cross_marks_each_clicked_place_until_the_shot_has_left()
    {
        var match = StartMatch("FreeForAll");
        var own = GameManager.OwnTank!;
        own.m_PlayMove!.enableAutoFire = true;
        for (var i = 0; i < 2; i++)
        {
            // The places are 9 and then 11 ahead of the tank, so a cross left from the first round
            // would be noticed in the second.
            var place = own.m_Instance.Position + own.m_Instance.Forward * (9 + 2 * i);
            InputFeed.Click(Camera.Main!.WorldToScreen(place).AsVector2());
            GameLoop.StepFor(0.1);
            Assert.Equal(0, Vector3.Distance(place, Assert.Single(Crosses())), 1f);
            // The cross must vanish with its shot before the next click, because the check above
            // allows just one.
            StepUntil(() => Crosses().Length == 0, 6);
        }

        // Crosses are recognised by the template from which they were made, because the scene
        // holds many other meshes.
        Vector3[] Crosses() => [.. Scenes.FindAll<MeshRenderer>()
            .Where(mark => mark.Object.Template == match.prefabCross).Select(static mark => mark.Position)];
    }

    /// <summary>An enemy may drive under the pause button while the player clicks on that enemy.</summary>
    [Theory]
    [InlineData(1180, 620, 0.2, false)]
    [InlineData(1180, 620, 0.7, true)]
    [InlineData(640, 300, 0.1, true)]
    public void A_click_on_pause_counts_unless_it_follows_a_shot_beside_the_button_at_once(
        int x, int y, double after, bool pauses)
    {
        // The point (1180, 620) is beside the pause button and (640, 300) is far from it. A click
        // on pause is ignored 0.2 seconds after a shot beside the button, but counts after 0.7, or
        // directly after a shot elsewhere.
        StartMatch("FreeForAll");
        GameManager.OwnTank!.m_PlayMove!.enableAutoFire = true;
        InputFeed.Click(new Vector2(x, y));
        GameLoop.StepFor(after);
        Click("Pause");
        Assert.Equal(pauses, Windows.abandonGamePanelActive());
    }

    /// <summary>The picture is transparent under the mouse, and under a finger while the sticks of the touch screen are shown.</summary>
    [Theory]
    [InlineData("mouse", 0, false)]
    [InlineData("mouse", 110, true)]
    [InlineData("mouse", null, true)]
    [InlineData("finger", 0, true)]
    [InlineData("finger beside sticks", 0, false)]
    [InlineData("finger beside sticks", null, true)]
    public void A_press_on_an_enemy_seen_through_the_picture_of_the_mine_fires_and_all_others_lay_one(
        string press, int? pixelsAside, bool lays)
    {
        StartMatch("FreeForAll");
        Scenes.FindFirst<CameraControl>()!.Enabled = false;
        Own.m_PlayMove!.enableAutoFire = true;
        var picture = HUDPanel.Instance!.m_im_SecondaryWeapon.Rect.ScreenArea.Centre;
        // The other tanks stand where no press meets them.
        foreach (var bot in Bots)
            Put(bot, new Vector2(300, 500));
        // With 0 the enemy is exactly behind the picture, with 110 it is that many pixels to the
        // left. Without a value it stays with the others, and nothing is behind the picture.
        if (pixelsAside is { } aside)
            Put(Bots.First(), picture - new Vector2(aside, 0));
        TouchControl.AreEnabled = press.Contains("sticks");
        var mines = Own.m_PlayMove.secondaryWeapon!.GetItensCount();
        if (press == "mouse")
            InputFeed.Click(picture);
        else
            InputFeed.Tap(picture);
        GameLoop.StepFor(0.2);
        // A press does exactly one of two things: it lays one mine, or it makes the gun seek a
        // target.
        Assert.Equal(
            (lays ? mines - 1 : mines, !lays),
            (Own.m_PlayMove.secondaryWeapon.GetItensCount(), Own.autoFire!.seekTarget));
        // Seeking alone isn't enough. The shot must really damage the enemy seen through the
        // picture.
        if (!lays)
            StepUntil(static () => Bots.First().m_Health is { } health && health.currentHealth < health.startingHealth, 5);
    }

    [Theory]
    [InlineData(Key.Enter)]
    [InlineData(Key.Space)]
    public void One_press_of_a_key_continues_after_a_pause_by_mouse(Key key)
    {
        StartMatch("FreeForAll");
        Click("Pause");
        GameLoop.StepFor(1.5);
        // The press that closes the pause must not fire as well, though Space is also the key for
        // firing. An unchanged time shows that no shot left.
        var fired = Own.m_Shooting!.FiredAt;
        InputFeed.Press(key);
        GameLoop.StepFor(0.2);
        InputFeed.Release(key);
        GameLoop.StepFor(0.5);
        Assert.False(Windows.abandonGamePanelActive());
        Assert.Equal(fired, Own.m_Shooting.FiredAt);
    }

    [Fact]
    public void A_mouse_button_that_is_held_during_a_pause_fires_only_after_it_is_pressed_again()
    {
        StartMatch("FreeForAll");
        GameManager.OwnTank!.m_PlayMove!.enableAutoFire = true;
        InputFeed.MoveMouse(new Vector2(640, 300));
        InputFeed.Press(MouseButton.Left);
        GameLoop.StepFor(3);
        InputFeed.Tap(Key.Escape);
        GameLoop.StepFor(0.5);
        Assert.True(Windows.abandonGamePanelActive());
        InputFeed.Tap(Key.Escape);
        GameLoop.StepFor(1);
        Assert.False(Windows.abandonGamePanelActive());
        // The button has been down since before the pause. From here on it must have no effect,
        // however long it is held.
        var fired = Own.m_Shooting!.FiredAt;
        GameLoop.StepFor(3);
        Assert.Equal(fired, Own.m_Shooting.FiredAt);
        // Only the release and a new press make the button count again.
        InputFeed.Release(MouseButton.Left);
        InputFeed.Click(new Vector2(640, 300));
        GameLoop.StepFor(3);
        Assert.NotEqual(fired, Own.m_Shooting.FiredAt);
    }

    [Fact]
    public void A_player_who_keeps_firing_presses_no_button_of_a_panel_that_opens_by_itself()
    {
        StartMatch("FreeForAll");
        // The history is kept so that the panel has one to go back to when its button is pressed.
        Windows.ChangeTo(Windows.m_ConfigPanel, saveHistory: true);
        // The taps follow one another every 0.15 seconds for 1.8 seconds. As long as the player
        // goes on like this, the panel must ignore them.
        for (var i = 0; i < 12; i++)
        {
            InputFeed.Tap(Key.Space);
            GameLoop.StepFor(0.15);
        }
        Assert.Same(Windows.m_ConfigPanel, Windows.currentPanel);
        // After a second of rest a tap is meant for the panel, so the same key now leaves it.
        GameLoop.StepFor(1);
        InputFeed.Tap(Key.Space);
        GameLoop.StepFor(1);
        Assert.NotSame(Windows.m_ConfigPanel, Windows.currentPanel);
    }

    [Fact]
    public void One_button_can_pause_and_continue_even_if_it_also_leads_back()
    {
        var pad = new InputDevice("Pad");
        InputFeed.Attach(pad);
        StartBattle("FreeForAll");
        var menu = InputModuleActionAdapter.Instance!.actions!.Menu;
        // Action2 becomes the one button for the menu, although panels also take it as the way
        // back.
        menu.ClearBindings();
        menu.Add(PadControl.Action2);
        // The first press opens the pause and the second closes it. If one press counted for both,
        // the panel would close again at once.
        foreach (var panel in (ReadOnlySpan<UiRect?>)[Windows.m_AbandonGamePanel, Windows.m_HUDPanel])
        {
            InputFeed.Tap(pad, PadControl.Action2);
            GameLoop.StepFor(0.5);
            Assert.Same(panel, Windows.currentPanel);
        }
    }

    [Fact]
    public void No_key_or_button_of_the_battle_opens_a_menu()
    {
        // The bots fight in this battle and sometimes destroy the player's tank, so keys are also pressed while the player has
        // none.
        var match = StartBattle("FreeForAll");
        ((FreeForAll)match.rulesProcessor!).killLimit = 1000;
        var pad = new InputDevice("Pad");
        InputFeed.Attach(pad);
        // The area is needed because a random click on this button would rightly open the pause.
        var pause = Windows.m_HUDPanel!.Object.GetAllInTree<Button>().Single(static button =>
            button.Name == "Pause").Rect.ScreenArea;
        // Pausing once beforehand gives the panel the chance to leave a focus behind, which a
        // later key would then press.
        Click("Pause");
        Click("Resume");
        // The fixed seed gives the same series in each run, so a failure can be repeated from the
        // round in the message.
        var random = new Random(3);
        // The battle lasts 1200 steps of 0.1 seconds, about two minutes.
        for (var i = 0; i < 1200; i++)
        {
            var key = TankKeys[random.Next(TankKeys.Length)];
            var control = TankControls[random.Next(TankControls.Length)];
            var place = new Vector2(random.Next(1280), random.Next(720));
            // Presses and releases are drawn independently, so several keys can be down at once
            // and a key can be released that wasn't pressed.
            switch (random.Next(6))
            {
                case 0:
                    InputFeed.Press(key);
                    break;
                case 1:
                    InputFeed.Release(key);
                    break;
                case 2:
                    InputFeed.Press(pad, control);
                    break;
                case 3:
                    InputFeed.Release(pad, control);
                    break;
                case 4:
                    // Maps 0 to 1 onto -1 to 1 for each axis, so 0.25 becomes -0.5.
                    InputFeed.Push(pad, PadStick.Left, new Vector2(random.NextSingle() * 2 - 1, random.NextSingle() * 2 - 1));
                    break;
                // Clicks on the pause button or on a button for destroyed players are left out,
                // since those may open a panel. Nothing is sent in such a round, but the battle
                // goes on.
                case 5 when !pause.Contains(place) && !IsForDestroyedPlayers(place):
                    InputFeed.Click(place);
                    break;
            }
            GameLoop.StepFor(0.1);
            // Checked after each round, so that the message names the input that came just before
            // the panel.
            Assert.True(
                Windows.currentPanel == Windows.m_HUDPanel && !Windows.AnyModalActive(),
                $"{Windows.currentPanel?.Name} after {i}: {key}, {control}, {place}");
        }

        // While the player has no tank, buttons for the next one are shown, which open the garage.
        bool IsForDestroyedPlayers(Vector2 place) =>
            Windows.m_RespawnPanel!.Object.GetAllInTree<Button>().Any(button => button.Rect.ScreenArea.Contains(place));
    }
}
