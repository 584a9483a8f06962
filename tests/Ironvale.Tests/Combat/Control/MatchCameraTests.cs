/*
 * Checks what part of the battlefield the match camera shows, by moving fighters about and reading
 * the rig's position and the camera's half height. The constructor opens a 1600 by 900 window,
 * starts a server with a client, and puts the followed player at the origin with an enemy 60 units
 * away. A test then builds its camera with Rig, places fighters, and either advances GameLoop to
 * watch the damped movement or calls SetStartPositionAndSize to get the final picture at once.
 * Window, StartOptions and the lists in CameraControl and BoundsCamera are static, so the tests
 * share them.
 */
using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;

namespace Ironvale.Tests.Combat.Control;

public class MatchCameraTests : BattleTest
{
    /// <summary>
    /// Long enough for the damped movement to die out, so that values rounded by Seen can be
    /// compared exactly.
    /// </summary>
    private const int SecondsToRest = 30;

    /// <summary>
    /// A pitch of 90 degrees looks straight down, so the rig's X and Z are the ground coordinates
    /// in the middle of the picture.
    /// </summary>
    private static readonly Quaternion Downwards = Rotations.FromEuler(90, 0, 0);

    private readonly HealthCustom player;
    private readonly HealthCustom enemy;

    public MatchCameraTests()
    {
        Window.Resize(1600, 900);
        Serve(withClient: true);
        player = Fighter(Vector3.Zero);
        // At 60 the enemy is beyond the distance of about 50 at which the camera makes room for
        // it, so tests that need it in the picture must move it nearer.
        enemy = Fighter(new Vector3(60, 0, 0));
        CameraControl.addLocalPlayer(player);
    }

    [Fact]
    public void The_camera_makes_room_for_enemies_only_near_a_living_player()
    {
        var rig = Rig();
        rig.SetStartPositionAndSize();
        GameLoop.StepFor(SecondsToRest);
        // The enemy at 60 has no influence: the rig rests over the player at X 0 with the smallest
        // size.
        Assert.Equal((0f, rig.m_MinSize), Seen(rig));

        enemy.Position = new Vector3(30, 0, 0);
        GameLoop.StepFor(6);
        Assert.True(rig.mainCamera!.IsVisibleFrom(Bounds.Around(enemy.Position, new Vector3(2))));
        // The middle between player and enemy is 15. The camera must have left the player by at
        // least 3, but must not go past the middle.
        Assert.InRange(rig.Position.X, 3, 15);
        var last = Seen(rig).X;

        // With no player left to follow, the camera stays where it is and zooms in.
        player.TakeDamage(1000, null, Ironvale.Combat.Weapons.Weapon.TankShell);
        // The damage of 1000 exceeds the 100 health that Fighter gives, so the player is dead from
        // here on.
        GameLoop.StepFor(SecondsToRest);
        Assert.Equal((last, rig.m_MinSize), Seen(rig));
    }

    [Fact]
    public void The_picture_stands_still_while_the_player_stands_and_the_enemy_drives_about_in_it()
    {
        enemy.Position = new Vector3(20, 0, 0);
        var rig = Rig();
        rig.SetStartPositionAndSize();
        GameLoop.StepFor(1);
        var before = (rig.Position, rig.mainCamera!.HalfHeight);
        // The enemy goes from (20, 0, 0) to (10.1, 0, 4.95) in these 100 steps. The comparison
        // after the loop is exact, so even a slight drift of the camera fails.
        for (var i = 0; i < 100; i++)
        {
            enemy.Position = new Vector3(20 - i * 0.1f, 0, i * 0.05f);
            GameLoop.Step(Clock.PhysicsStep);
        }
        Assert.Equal(before, (rig.Position, rig.mainCamera.HalfHeight));

        // The picture comes to the middle between them while the player drives.
        for (var i = 0; i < 200; i++)
        {
            player.Position = new Vector3(0, 0, i * 0.02f);
            GameLoop.Step(Clock.PhysicsStep);
        }
        // The enemy has stopped at X 10.1 and the player drives along Z at X 0, so the middle is
        // at about 5.05.
        Assert.Equal(5, rig.Position.X, 0.5f);
    }

    [Fact]
    public void The_players_own_gun_draws_the_picture_to_itself_only_while_it_is_near()
    {
        // An owner makes the enemy count as the player's own gun, which has a shorter reach on the
        // camera than a foe.
        enemy.Object.Add<Belonging>().SetLeader(player.Object);
        var rig = Rig();
        // At 30 the gun is ignored and the picture stays over the player at 0. At 16 it counts,
        // and the middle is 16 / 2 = 8. SetStartPositionAndSize takes effect without a game step.
        foreach (var (distance, middle) in (ReadOnlySpan<(float, float)>)[(30, 0), (16, 8)])
        {
            enemy.Position = new Vector3(distance, 0, 0);
            rig.SetStartPositionAndSize();
            Assert.Equal(middle, rig.Position.X, 0.5f);
        }
    }

    [Fact]
    public void The_picture_makes_room_for_an_enemy_soon_and_stays_calm_while_the_enemy_comes_and_goes()
    {
        var rig = Rig();
        GameLoop.StepFor(SecondsToRest);
        enemy.Position = new Vector3(48, 0, 0);
        GameLoop.StepFor(3);
        Assert.True(rig.mainCamera!.IsVisibleFrom(Bounds.Around(enemy.Position, new Vector3(2))));

        var size = rig.mainCamera!.HalfHeight;
        var last = rig.Position;
        // The integer division comes before the remainder: steps 0 to 99 give 51, steps 100 to 199
        // give 49, and so on for six phases.
        for (var i = 0; i < 600; i++)
        {
            // The enemy is alternately just beyond and just within the distance at which the camera makes room for it, for two
            // seconds each.
            enemy.Position = new Vector3(i / 100 % 2 == 0 ? 51 : 49, 0, 0);
            GameLoop.Step(Clock.PhysicsStep);
            Assert.Equal(size, rig.mainCamera.HalfHeight, 0.1f * size);
            // This limits the speed of the camera to 30 units per second, whatever the length of a
            // physics step, so a jump at the change between 51 and 49 fails.
            Assert.InRange(Vector3.Distance(last, rig.Position), 0, 30 * Clock.PhysicsStep);
            last = rig.Position;
        }
    }

    [Theory]
    [InlineData(1920, 1080, false, 70 / 3f)]
    [InlineData(2048, 1536, false, 35)]
    [InlineData(500, 1200, false, 200)]
    [InlineData(2400, 1080, true, 70 / 4f)]
    public void The_picture_grows_as_wide_as_the_screen_may_show(int width, int height, bool isTouched, float expected)
    {
        StartOptions.Read(isTouched ? ["-touch"] : []);
        // The size of the picture also follows a window that changes after the camera was made.
        var rig = Rig();
        // Without a larger reach, the enemy at 392 would not count. Showing both fighters takes a
        // half height of at least 392 / 2 = 196, so the expected values below that can come only
        // from a limit on the size.
        rig.m_MaxDistanceTargets = 1000;
        Window.Resize(width, height);
        enemy.Position = new Vector3(0, 0, 392);
        rig.SetStartPositionAndSize();
        Assert.Equal(expected, rig.mainCamera!.HalfHeight, 0.01f);
    }

    [Fact]
    public void The_player_stays_in_the_picture_even_when_most_others_are_far_away()
    {
        var rig = Rig(Rotations.FromEuler(42, 34, 0));
        // With these ten at Z 48 and the enemy at 45, the average of all positions is about Z 44.
        // A camera that followed the average would lose the player at 0.
        for (var i = 0; i < 10; i++)
            Fighter(new Vector3(i, 0, 48));
        enemy.Position = new Vector3(0, 0, 45);
        rig.SetStartPositionAndSize();
        Assert.True(rig.mainCamera!.IsVisibleFrom(Bounds.Around(player.Position, new Vector3(4))));
        // The picture must still lean towards the group and not just stay over the player.
        Assert.True(rig.Position.Z > 15);
    }

    /// <summary>
    /// The others stand on the near side of the player, which pushes the player towards the top of
    /// the picture.
    /// </summary>
    [Theory]
    [InlineData(-20)]
    [InlineData(-35)]
    [InlineData(-48)]
    public void The_player_never_drives_under_the_plates_at_the_top(float others)
    {
        var rig = Rig(Rotations.FromEuler(42, 34, 0), static rig => rig.m_MinSize = 12);
        for (var i = 0; i < 5; i++)
            Fighter(new Vector3(i, 0, others));
        rig.SetStartPositionAndSize();
        // The point 4 units above the player stands for the name over the vehicle. Screen Y grows
        // upwards, so in a window 900 high it must lie between 450 and 775.
        var name = rig.mainCamera!.WorldToScreen(player.Position + Vector3.UnitY * 4);
        Assert.InRange(name.Y, Window.Height / 2, Window.Height - 125);
    }

    [Fact]
    public void On_a_handheld_screen_vehicles_stay_large_enough_but_on_a_desktop_the_picture_still_zooms()
    {
        // At 400 dots per inch this screen is only 2.7 inches high, yet without the touch option
        // the picture keeps its desktop size.
        Window.Resize(2400, 1080);
        Window.DotsPerInch = 400;
        var rig = Rig();
        rig.SetStartPositionAndSize();
        Assert.Equal(6.5f, rig.mainCamera!.HalfHeight);
        StartOptions.Read(["-touch"]);
        Window.Resize(2400, 1081);
        rig.SetStartPositionAndSize();
        // A vehicle 5.5 metres long should be 0.45 to 0.85 inches large. On this screen, that is 180 to 340 pixels.
        Assert.Equal(540 / (340 / 5.5f), rig.mainCamera!.HalfHeight, 0.01f);
        // 340 pixels for 5.5 metres are 61.8 pixels per metre, and 540 / 61.8 gives a half height
        // of 8.74. 180 pixels are 32.7 per metre, and 1080 / 32.7 gives 33 for the distance. Both
        // count 540 pixels for half of the 1081.
        Assert.Equal(2 * 540 / (180 / 5.5f), rig.maxDistanceTargets, 0.01f);
    }

    [Fact]
    public void The_view_stays_on_the_map_and_its_players_in_the_view()
    {
        // The map reaches from -50 to 50 on X and from -40 to 40 on Z.
        var map = new Rect(-50, -40, 100, 80);
        var view = Rotations.FromEuler(42, 34, 0);
        new SceneObject("bounds").Add(new BoundsCamera { bounds = BoundsCamera.Around(map, view) });
        // Only the player counts here, and the tiny damping lets the rig follow almost at once.
        // What keeps it away from the player is then the edge of the map, not a lag.
        var rig = Rig(view, static rig =>
        {
            rig.m_FocusOnlyLocalPlayer = true;
            rig.m_MinSize = 12;
            rig.m_DampTime = 0.01f;
        });
        player.Position = new Vector3(-50, 0, -40);
        rig.SetStartPositionAndSize();
        GameLoop.StepFor(1);
        var last = rig.Position;
        // The player starts in the fourth corner and drives along three edges of the map, 0.25
        // units per step.
        foreach (var corner in (ReadOnlySpan<Vector3>)[new(50, 0, -40), new(50, 0, 40), new(-50, 0, 40)])
        {
            // The exact comparison ends the loop only because MoveTowards lands on the corner
            // itself and does not overshoot it.
            while (player.Position != corner)
            {
                player.Position = Vectors.MoveTowards(player.Position, corner, 0.25f);
                GameLoop.Step(Clock.PhysicsStep);
                // The camera may move faster than the player's 0.25 per step when an edge lets go
                // of it, but it must not jump.
                Assert.True(
                    Vector3.Distance(last, rig.Position) < 1,
                    $"{player.Position}: {last} {rig.Position} {rig.mainCamera!.HalfHeight}");
                last = rig.Position;
                Assert.True(
                    rig.mainCamera!.IsVisibleFrom(Bounds.Around(player.Position, new Vector3(0.1f))), $"{player.Position}");
            }
            GameLoop.StepFor(0.5);
            // If the bounds had no effect, the rig would be over the corner by now.
            Assert.True(Vector3.Distance(rig.Position, corner) > 5);
            // At the upper edge of the map, the tank and its name are still below the displays at the top of the screen.
            Assert.InRange(rig.mainCamera!.WorldToScreen(corner + Vector3.UnitY * 4).Y, 0, Window.Height - 125);
        }
        // The camera follows a player who gets beyond the map.
        player.Position = new Vector3(200, 0, 0);
        GameLoop.StepFor(1);
        Assert.Equal(200, rig.Position.X, 0.1f);
    }

    [Fact]
    public void The_bounds_of_the_last_map_hold_no_camera_and_a_unit_that_has_gone_is_forgotten()
    {
        var map = new SceneObject("bounds")
            .Add(new BoundsCamera { bounds = BoundsCamera.Around(new Rect(0, 0, 9, 9), Downwards) });
        // New bounds must replace the old entry in the static list at once. Assert.Single fails if
        // both are there.
        map.bounds = BoundsCamera.Around(new Rect(-50, -40, 100, 80), Downwards);
        Assert.Same(map.bounds, Assert.Single(BoundsCamera.s_BoundsCamera));
        map.Object.Destroy();
        Assert.Empty(BoundsCamera.s_BoundsCamera);

        // Two additions against one removal: a target that was listed twice would still be there
        // afterwards.
        CameraControl.addTarget(enemy);
        CameraControl.addTarget(enemy);
        CameraControl.removeTarget(enemy);
        Assert.DoesNotContain(enemy, CameraControl.s_Targets);
    }

    [Fact]
    public void The_view_tilts_with_the_device_from_how_it_was_held_at_first()
    {
        // The first tilt of 0.5 becomes the neutral position, so the view must not turn for it.
        // The later tilt of 1 differs by 0.5, and 0.5 * 20 gives the 10 degrees.
        InputFeed.Tilt(new Vector3(0.5f, 0, 0));
        var rig = new SceneObject("rig") { Rotation = Downwards };
        rig.Add(new UIAccelerometerCam { m_gainAcceleration = 20 });
        GameLoop.StepFor(3);
        Assert.Equal(0, Rotations.Angle(Downwards, rig.Rotation), 0.1f);
        InputFeed.Tilt(new Vector3(1, 0, 0));
        GameLoop.StepFor(3);
        Assert.Equal(10, Rotations.Angle(Downwards, rig.Rotation), 0.1f);
    }

    /// <summary>
    /// The window is twice as wide as high, so a half height of 10 shows X from -20 to 20. A box
    /// from 17 to 19 is inside, one from 19 to 21 is cut, and one from 21 to 23 is outside. The box
    /// of half size 12 sticks out above and below.
    /// </summary>
    [Theory]
    [InlineData(0, 1, TestPlanesResults.Inside)]
    [InlineData(0, 12, TestPlanesResults.Intersect)]
    [InlineData(18, 1, TestPlanesResults.Inside)]
    [InlineData(20, 1, TestPlanesResults.Intersect)]
    [InlineData(22, 1, TestPlanesResults.Outside)]
    public void The_cameras_volume_knows_boxes_inside_and_outside(float x, float halfSize, TestPlanesResults expected)
    {
        Window.Resize(1600, 800);
        var camera = Rig().mainCamera!;
        // No game step follows, so CameraControl has no chance to change this size again.
        camera.HalfHeight = 10;
        var planes = new Plane[6];
        var box = Bounds.Around(new Vector3(x, 0, 0), new Vector3(halfSize * 2));
        CameraExtensions.CalculateFrustumPlanes(camera, planes);
        Assert.Equal(expected, CameraExtensions.TestPlanesAABBInternalFast(planes, box.Min, box.Max, testIntersection: true));
        // The same volume, calculated from the camera's position and size.
        camera.calculateFrustumOrthographic(camera.Position, planes);
        Assert.Equal(expected, CameraExtensions.TestPlanesAABBInternalFast(planes, box.Min, box.Max, testIntersection: true));
        // IsVisibleFrom is true only for a box that is wholly in the picture; one that is cut by
        // an edge does not count. The other tests rely on this.
        Assert.Equal(expected == TestPlanesResults.Inside, camera.IsVisibleFrom(box));
    }

    public override void Dispose()
    {
        // The resolution is static and would otherwise leak from the handheld test into later
        // ones.
        Window.DotsPerInch = 96;
        base.Dispose();
    }

    [Fact]
    public void The_picture_grows_for_a_player_who_stands_still_after_the_view_of_his_death()
    {
        enemy.Position = new Vector3(40, 0, 0);
        var rig = Rig();
        // While s_Story has an entry, the camera shows that story. Nobody moves after it is
        // cleared, so the rule that the picture rests while the player stands must not stop it
        // from growing again.
        CameraControl.s_Story.Add(player.Object);
        GameLoop.StepFor(5);
        CameraControl.s_Story.Clear();
        GameLoop.StepFor(3);
        // The half width is the half height times 16 / 9. The player must be at least 2 units
        // inside the left or right edge.
        Assert.InRange(Math.Abs(player.Position.X - rig.Position.X), 0, rig.mainCamera!.HalfHeight * 16 / 9 - 2);
    }

    /// <summary>
    /// Builds a rig with the camera as its child, 90 units back along the line of sight. The setUp
    /// action goes to Add, so its values are there before the first step. That step must come
    /// before a test uses mainCamera.
    /// </summary>
    private static CameraControl Rig(Quaternion? view = null, Action<CameraControl>? setUp = null)
    {
        var rig = new SceneObject("rig") { Rotation = view ?? Downwards };
        new SceneObject("camera", rig) { LocalPosition = new Vector3(0, 0, -90) }.Add(new Camera
        {
            HalfHeight = 20,
            Far = 300,
        });
        var control = rig.Add(setUp);
        GameLoop.Step();
        return control;
    }

    /// <summary>
    /// Rounds to one decimal, so that the rest of a damped movement doesn't spoil an exact
    /// comparison.
    /// </summary>
    private static (float X, float Size) Seen(CameraControl rig) =>
        (MathF.Round(rig.Position.X, 1), MathF.Round(rig.mainCamera!.HalfHeight, 1));

    /// <summary>
    /// Each call adds one more target for the camera, with 100 health, besides the two from the
    /// constructor.
    /// </summary>
    private static HealthCustom Fighter(Vector3 at)
    {
        var fighter = Spawn(static o => o.Add(new HealthCustom { startingHealth = 100 }), at).Require<HealthCustom>();
        fighter.addCameraControlTargets();
        return fighter;
    }

    /// <summary>
    /// The least that makes an object belong to another: the owner can be set only through
    /// SetLeader.
    /// </summary>
    private sealed class Belonging : Component, IOwner
    {
        public SceneObject? owner { get; private set; }

        public void SetLeader(SceneObject? leader) => owner = leader;
    }
}
