/*
 * Checks where the arrows for tanks and goals beyond the screen lie, where they point and what
 * they leave uncovered. The constructor starts a match, stops the camera and makes the tanks
 * kinematic, so a point of the screen keeps its place in the world. Tests then move tanks with
 * PutAt, let the game loop run so that the arrows follow, and read the rectangles through ArrowOf
 * and PictureOf. Screen coordinates count pixels from the lower left corner, in a window of 1280
 * by 720 unless a test resizes it.
 */
using Ironvale.Combat.Control;
using Ironvale.Content.Effects;
using Ironvale.Content.Panels;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

/// <summary>
/// The arrows at the edge of the screen, which point at tanks and goals beyond it. The camera and all tanks keep still.
/// </summary>
public class ArrowTests : MatchTest
{
    private readonly Camera camera;
    private readonly List<TankManager> tanks;

    public ArrowTests()
    {
        StartMatch("FreeForAll");
        var view = Scenes.FindFirst<CameraControl>()!;
        // PutAt converts through this camera, so a camera that followed the tanks would make the
        // converted points wrong in the next step.
        view.Enabled = false;
        camera = view.mainCamera!;
        tanks = [.. Bots];
        // The tests put tanks anywhere, also into rocks, which would push them away.
        foreach (var tank in GameManager.s_Tanks)
            tank.m_Instance.Require<Body>().IsKinematic = true;
        // The bots start in a row on the screen, at x = 200, 340, 480 and so on, so that a tank
        // which a test doesn't move adds no arrow. Up to eight fit, the eighth at 1180.
        for (var i = 0; i < tanks.Count; i++)
            PutAt(tanks[i], 200 + i * 140, 360);
    }

    /// <summary>
    /// The arrow of a tank has the same index here as the tank has in GameManager.s_Tanks. Entries
    /// can be null.
    /// </summary>
    private static List<OffScreendIndicator?> Arrows => UIInfoGame.Instance!.listOffScreendIndicator;

    public override void Dispose()
    {
        // The other tests count in pixels of a window of 1280 by 720, so a test that resized it
        // must not leave its size behind.
        Window.Resize(1280, 720);
        base.Dispose();
    }

    [Fact]
    public void Arrows_lie_at_the_edge_and_point_at_living_tanks_beyond_it()
    {
        // The expected places hold only if no part of the display pushes an arrow aside. They lie
        // 15 pixels inside the window, so x ends at 15 and 1265 and y at 705. An angle of 0 points
        // up and -90 to the right. In the last case the tank is 2640 pixels left of the centre
        // (640, 360) and 410 below it. At x = 15, which is 625 to the left, the line to it has
        // dropped by 97, which gives y = 263.
        FreeDisplay();
        (float X, float Y, float ShownX, float ShownY, float Angle)[] cases =
        [
            (1600, 360, 1265, 360, -90), (640, 900, 640, 705, 0), (1275, 200, 1265, 200, -104.1f), (30, 725, 18.4f, 705, 59.1f),
            (-2000, -50, 15, 263, 98.8f),
        ];
        for (var i = 0; i < cases.Length; i++)
            PutAt(tanks[i], cases[i].X, cases[i].Y);
        // A destroyed bot and the player's own tank are beyond the edge too, but must not get an
        // arrow. The last bot must not be one of the five in the cases, so the match needs at
        // least six.
        PutAt(tanks[^1], -900, 360);
        Kill(tanks[^1], null);
        PutAt(Own, 3000, 360);
        GameLoop.StepFor(0.1);
        var shown = GameManager.s_Tanks.Where(static tank => ArrowOf(tank) is { Object.ActiveInTree: true });
        Assert.Equal(tanks.Take(cases.Length), shown);
        for (var i = 0; i < cases.Length; i++)
        {
            var arrow = ArrowOf(tanks[i])!;
            var rect = arrow.Object.Require<UiRect>();
            Assert.Equal(cases[i].ShownX, rect.Position.X, 1f);
            Assert.Equal(cases[i].ShownY, rect.Position.Y, 1f);
            Assert.Equal(0, Numbers.AngleBetween(cases[i].Angle, rect.Angle), 1f);
            // The arrow turns towards the tank, but the small picture in it stays upright.
            Assert.Equal(0, Rotations.ToEuler(arrow.miniTankIndicator!.Rotation).Z, 1f);
        }

        // No step follows, so the arrows have to vanish within this call.
        HUDPanel.HideIndicatores();
        Assert.DoesNotContain(Arrows, static arrow => arrow is { Object.Active: true });
    }

    [Fact]
    public void Arrows_lie_at_the_edge_of_a_window_that_has_grown()
    {
        FreeDisplay();
        Window.Resize(1920, 1080);
        // The camera and the display take over the new size in this step. PutAt needs it, because
        // it converts pixels of the larger window.
        GameLoop.Step();
        PutAt(tanks[0], -500, 540);
        GameLoop.StepFor(0.1);
        Assert.Equal(15, ArrowOf(tanks[0])!.Object.Require<UiRect>().Position.X, 1f);
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    public void A_tank_below_the_score_has_an_arrow_beside_it(int width, int height)
    {
        Window.Resize(width, height);
        // The display is laid out again for the new size before the area of the score is read.
        GameLoop.StepFor(0.1);
        var score = HUDPanel.Instance!.m_PanelScore.ScreenArea;
        // The tank is within the screen here but covered by the score, so it needs an arrow
        // although it isn't beyond the edge.
        PutAt(tanks[0], score.Centre.X, score.Centre.Y);
        GameLoop.StepFor(0.1);
        var arrow = ArrowOf(tanks[0])!;
        Assert.True(arrow.Object.ActiveInTree);
        Assert.False(score.Overlaps(PictureOf(arrow)));
    }

    [Fact]
    public void The_health_of_a_target_and_the_arrow_above_it_stay_visible_below_the_score_and_at_the_upper_edge()
    {
        var score = HUDPanel.Instance!.m_PanelScore.ScreenArea;
        var arrow = MissionArrow.Follow(tanks[0].m_Health!).Object.Find("Front/Arrow")!;
        // The tank stands 15 pixels under the lower edge of the score, then behind its middle,
        // then 5 pixels under the upper edge of the window.
        foreach (var (x, y) in ((float, float)[])[(score.Centre.X, score.Y - 15), (score.Centre.X, score.Centre.Y), (1000, 715)])
        {
            PutAt(tanks[0], x, y);
            GameLoop.StepFor(0.1);
            var bar = tanks[0].m_Instance.GetInTree<UIHealthBar>()!.Object.GetInTree<Slider>()!.Object.Require<UiRect>().ScreenArea;
            Assert.InRange(bar.MaxY, 0, Window.Height + 0.5f);
            Assert.InRange(bar.Centre.X, x - 5, x + 5);
            // Half a pixel is taken off the height, so that a bar which just touches the score
            // doesn't count as covered.
            Assert.False(score.Overlaps(bar with { Height = bar.Height - 0.5f }), $"{bar}");
            // The position of the arrow is its tip. Its upper end lies 1.5 metres farther along
            // the camera's upward direction.
            var head = camera.WorldToScreen(arrow.Position + 1.5f * camera.Object.Up);
            Assert.InRange(head.Y, 0, Window.Height);
            Assert.False(score.Contains(new Vector2(head.X, head.Y)), $"{head}");
        }
    }

    [Fact]
    public void The_arrow_above_a_place_stays_visible_beside_a_short_message()
    {
        WindowsManager.TellNews("The next one lands in the ring.", 60);
        // The message needs time to reach its place, because its area is read just once and then
        // used for the whole test.
        GameLoop.StepFor(2);
        var message = TakenBy(OverBattle.News)!.Value;
        var mark = MissionArrow.OfPlace.Place(default);
        var arrow = mark.Find("Front/Arrow")!;
        // Distances below the lower edge of the message. The last one, -30, puts the place 30
        // pixels above that edge.
        foreach (var below in (int[])[90, 60, 30, 0, -30])
        {
            mark.Position = camera.ScreenToWorld(new Vector3(message.Centre.X, message.Y - below, 20));
            // The check runs in each of 60 frames, so the arrow must not cross the message even
            // while it moves to a new place.
            for (var frame = 0; frame < 60; frame++)
            {
                GameLoop.Step();
                var tip = camera.WorldToScreen(arrow.Position);
                var head = camera.WorldToScreen(arrow.Position + 1.5f * camera.Object.Up);
                // The arrow counts as a strip one pixel wide from its tip to its head. It may give
                // way up or down, but the next check keeps it in line with the place.
                Assert.False(message.Overlaps(new Rect(tip.X, tip.Y, 1, head.Y - tip.Y)), $"{below}: {tip}");
                Assert.Equal(message.Centre.X, tip.X, 1f);
            }
        }
    }

    [Fact]
    public void An_arrow_moves_aside_for_a_tank_below_the_score()
    {
        var score = HUDPanel.Instance!.m_PanelScore.ScreenArea;
        // The tank is straight above the score, which takes the place at the edge where its arrow
        // would otherwise lie.
        PutAt(tanks[0], score.Centre.X, 2000);
        GameLoop.StepFor(0.1);
        var before = PictureOf(ArrowOf(tanks[0]));
        // The second tank now stands exactly where the arrow was. The arrow has to leave a margin
        // of 1.5 metres around it and must not return to the score.
        PutAt(tanks[1], before.Centre.X, before.Centre.Y);
        GameLoop.StepFor(0.1);
        Assert.False(SeenUnits.IsIn(PictureOf(ArrowOf(tanks[0])), tanks[1].m_Instance.Position, metres: 1.5f));
        Assert.False(score.Overlaps(PictureOf(ArrowOf(tanks[0]))));
    }

    [Fact]
    public void Tanks_that_come_from_one_direction_have_an_arrow_each()
    {
        FreeDisplay();
        // Lines from the centre to these four tanks cross x = 1265 within 6 pixels of each other,
        // about 18 to 13 above the middle, so the arrows would cover one another if they didn't
        // spread out.
        for (var i = 0; i < 4; i++)
            PutAt(tanks[i], 2000 + i * 200, 400);
        GameLoop.StepFor(0.1);
        var pictures = Arrows.Where(static arrow => arrow is { Object.ActiveInTree: true }).Select(PictureOf).ToList();
        Assert.Equal(4, pictures.Count);
        // A picture overlaps itself, so exactly one match means that it overlaps no other.
        Assert.All(pictures, picture => Assert.Single(pictures, picture.Overlaps));
    }

    [Fact]
    public void Only_the_arrows_to_the_two_nearest_enemies_have_a_disc()
    {
        PutAt(Own, 640, 360);
        (float X, bool HasDisc)[] cases = [(2400, false), (1400, true), (-300, true), (-1500, false)];
        for (var i = 0; i < cases.Length; i++)
            PutAt(tanks[i], cases[i].X, 300 + 20 * i);
        GameLoop.StepFor(0.1);
        for (var i = 0; i < cases.Length; i++)
            Assert.Equal((cases[i].HasDisc, true), (ArrowOf(tanks[i])!.miniTankIndicator!.ActiveInTree, ArrowOf(tanks[i])!.Tip.Object.ActiveInTree));
    }

    [Fact]
    public void Only_the_nearest_goal_has_an_arrow()
    {
        FreeDisplay();
        // Without a mesh there are no ways to the goals, so the arrow points straight at one.
        NavigationMesh.Current = NavigationMesh.Empty;
        PutAt(Own, 640, 360);
        // The goals are 2260, 1260 and 3240 pixels from the tank. The nearest is neither the first
        // nor the last, so the order in which they are placed can't decide.
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(640, -1900), (640, -900), (-2600, 360)])
            MissionArrow.Template.Place(camera.ScreenToWorld(new Vector3(x, y, 20)));
        GameLoop.StepFor(0.1);
        // The bots still stand on the screen, so the single arrow can only belong to a goal. It
        // lies at the lower edge, straight below the tank.
        var arrow = Assert.Single(Arrows, static arrow => arrow is { Object.ActiveInTree: true })!;
        var at = arrow.Object.Require<UiRect>().Position;
        Assert.Equal(640, at.X, 1f);
        Assert.Equal(15, at.Y, 1f);
    }

    [Fact]
    public void The_displays_own_plates_and_touch_controls_stay_free_of_arrows()
    {
        TouchControl.AreEnabled = true;
        var radar = Detectors.Radar.Make(null).GetInTree<RadarSystem>(includeInactive: true)!.Object.Require<UiRect>();
        GameLoop.StepFor(0.1);
        UiRect[] covered =
        [
            radar,
            .. Scenes.FindAll<TakesPlace>().Select(static part => part.Object.Require<UiRect>()),
            .. TouchJoystick.Instance!.Object.GetAllInTree<TouchControl>().Select(static control => control.Rect),
        ];
        // The tank circles the middle of the screen in 72 directions. The radius of 1200 pixels
        // exceeds the distance to the corners, about 734, so the tank stays out of sight.
        for (var degrees = 0; degrees < 360; degrees += 5)
        {
            var (sine, cosine) = MathF.SinCos(degrees * Rotations.ToRadians);
            PutAt(tanks[0], 640 + cosine * 1200, 360 + sine * 1200);
            GameLoop.StepFor(0.05);
            var picture = PictureOf(ArrowOf(tanks[0]));
            Assert.True(new Rect(0, 0, 1280, 720).Contains(picture.Position));
            // Whether a plate is visible is asked anew in each direction, because plates can
            // appear or vanish meanwhile.
            Assert.DoesNotContain(
                covered, plate => plate.Object.ActiveInTree && plate.ScreenArea.Overlaps(picture));
        }
    }

    [Fact]
    public void The_large_line_and_players_names_stay_free_of_arrows_too()
    {
        HUDPanel.Instance!.m_MessageText.Text = "Are you still there? You leave the match in 12 s.";
        for (var x = 20; x < 1280; x += 40)
        {
            PutAt(tanks[0], x, 1000);
            // The second tank moves along with the first, just under the upper edge, so that its
            // name is close to where the arrow wants to lie.
            PutAt(tanks[1], x + 10, 640);
            GameLoop.StepFor(0.1);
            var picture = PictureOf(ArrowOf(tanks[0]));
            Assert.False(TakenBy(OverBattle.Announcement)!.Value.Overlaps(picture), $"at {x}");
            Assert.False(ScreenPlace.IsAnyIn(picture, OverBattle.Name), $"a name at {x}");
        }
    }

    [Fact]
    public void The_panel_for_a_destroyed_player_stops_where_no_arrow_lies()
    {
        // The panel is wider if the player has much equipment. It then reaches the display of the satellite, a piece of
        // equipment, so that display is shown too.
        Detectors.Satelite.Make(null);
        foreach (var name in (string[])["INC_mgStand", "INC_Drone2", "INC_radar", "INC_ShieldGenerator4"])
            PlayerDataManager.Instance!.addInSlot(UpgradeLibrary.nonConsumableList.FindByName(name)!, 6);
        // The tanks are put near the camera and so above the ground, because what is far below the ground is removed.
        for (var i = 0; i < tanks.Count; i++)
            tanks[i].m_Instance.Position = camera.ScreenToWorld(new Vector3(140 + i * 100, -300, 20));
        Kill(Own, null);
        // The panel opens some time after the tank was destroyed. The arrows are recorded soon
        // after that, and the panel is measured a second later, when it has stopped.
        StepUntil(static () => Windows.m_RespawnPanel!.Object.ActiveInTree);
        GameLoop.StepFor(0.1);
        var pictures = Arrows.Where(static arrow => arrow is { Object.ActiveInTree: true }).Select(PictureOf).ToList();
        GameLoop.StepFor(1);
        var card = Windows.m_RespawnPanel!.Object.GetInTree<Panel>()!.Rect.ScreenArea;
        // Without this count the last check would also pass if there were no arrows at all.
        Assert.Equal(tanks.Count, pictures.Count);
        Assert.DoesNotContain(pictures, card.Overlaps);
    }

    /// <summary>
    /// Disables the component that reserves space, not the object itself, so arrows may then lie on
    /// these parts.
    /// </summary>
    private static void FreeDisplay() => Scenes.FindAll<TakesPlace>().ForEach(static part => part.Enabled = false);

    /// <summary>
    /// Gives null for a tank that isn't in the list or has no arrow yet.
    /// </summary>
    private static OffScreendIndicator? ArrowOf(TankManager tank) => Arrows.ElementAtOrDefault(GameManager.s_Tanks.IndexOf(tank));

    private static Rect PictureOf(OffScreendIndicator? arrow) => arrow!.miniTankIndicator!.Require<UiRect>().ScreenArea;

    /// <summary>Puts a tank where a point of the screen shows it, as far from the camera as it is now.</summary>
    private void PutAt(TankManager tank, float x, float y) =>
        tank.m_Instance.Position = camera.ScreenToWorld(new Vector3(x, y, camera.WorldToScreen(tank.m_Instance.Position).Z));
}
