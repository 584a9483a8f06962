/*
 * Checks how the performance manager trades quality for speed. Start creates the manager with a
 * quality chosen by the player, where 0 means automatic, and Run feeds the game loop frames of a
 * fixed length, so the measured speed doesn't depend on the test machine. Automatic mode lowers
 * the quality level first and switches off effects at the lowest one; a fixed level keeps its
 * quality and loses just effects. Quality, window and loop settings are static, so Dispose resets
 * them.
 */
using Ironvale.Combat.Rendering;
using Ironvale.Content.Aircraft;
using Ironvale.Engine.Graphics;
using Ironvale.Profile;

namespace Ironvale.Tests.Performance;

public class PerformanceTests : GameTest
{
    /// <summary>
    /// Frame lengths in seconds: 20 frames per second are too slow for the manager, 50 are fast
    /// enough.
    /// </summary>
    private const double Slow = 1 / 20.0;
    private const double Fast = 1 / 50.0;
    private readonly int usualLevel = Quality.Level;
    private readonly List<string> toasts = [];

    public PerformanceTests()
    {
        Log.Written += Listen;
        Window.DisplayHeight = 1080;
        Quality.HalfTextures = false;
    }

    public override void Dispose()
    {
        Log.Written -= Listen;
        Quality.Level = usualLevel;
        Quality.HalfTextures = false;
        Window.DisplayHeight = 1080;
        GameLoop.IsWatched = true;
        base.Dispose();
    }

    [Fact]
    public void Two_slow_measurements_in_a_row_lower_the_quality_by_one_and_at_the_lowest_level_the_effects()
    {
        var manager = Start(0);
        Run(Slow, 4);
        // After 4 seconds nothing has changed, and at 4.3 the level falls from 5 to 4. Further
        // levels take about 3.3 seconds each, so the 10.4 seconds below cover the three steps from
        // 3 to 0. Only the first step shows a toast.
        Assert.Equal((5, 0), (Quality.Level, toasts.Count));
        Run(Slow, 0.3);
        Assert.Equal((4, 1), (Quality.Level, toasts.Count));
        Assert.InRange(manager.FPS, 19, 21);
        Run(Slow, 3.4);
        Assert.Equal(3, Quality.Level);
        Run(Slow, 3.3 * 3 + 0.5);
        Assert.Equal((0, false), (Quality.Level, manager.disabledDustTerrain));
        Run(Slow, 1.2);
        Assert.True(manager.disabledDustTerrain);
        Run(Slow, 10);
        Assert.True(manager.disabledCrater);
        Assert.Equal((1, 0), (toasts.Count, Quality.Level));
    }

    [Fact]
    public void Single_slow_measurements_far_apart_leave_the_quality_alone()
    {
        Start(0);
        Run(Fast, 1);
        // The slow phases add up to 4.8 seconds, more than the 4.3 that lower the level when they
        // come in one piece. The fast frames between them have to break the row.
        for (var i = 0; i < 4; i++)
        {
            Run(Slow, 1.2);
            Run(Fast, 4);
        }
        Assert.Equal((5, 0), (Quality.Level, toasts.Count));
    }

    [Fact]
    public void A_fixed_quality_stays_and_effects_come_back_when_frames_are_fast_for_a_while()
    {
        // A choice of 3 is quality level 2, since the choices count from 1 and the levels from 0.
        var manager = Start(3);
        Run(Slow, 2.1);
        Assert.Equal("dust", Off(manager));
        Run(Slow, 1.2);
        Assert.Equal("dust smoke", Off(manager));
        // Effects return more slowly than they go, and in reverse order: 4 fast seconds change
        // nothing, smoke is back after 5.5 and dust after 7.1.
        Run(Fast, 4);
        Assert.Equal("dust smoke", Off(manager));
        Run(Fast, 1.5);
        Assert.Equal("dust", Off(manager));
        Run(Fast, 1.6);
        Assert.Equal("", Off(manager));
        Assert.Equal((2, 0), (Quality.Level, toasts.Count));
    }

    [Fact]
    public void A_new_scene_starts_at_the_highest_quality_again()
    {
        var manager = Start(0);
        // Without this, loading a scene would remove the manager that the test goes on using.
        manager.Object.SurviveSceneLoads();
        Run(Slow, 4.3);
        // A paused manager leaves the level at 4 when a scene loads; the same load after Resume
        // brings it back to 5.
        manager.Pause();
        Load();
        Assert.Equal(4, Quality.Level);
        manager.Resume();
        Load();
        Assert.Equal(5, Quality.Level);

        // A choice above the range is turned into 0, the automatic mode.
        manager.UserQualityLevel = 6;
        Assert.Equal(0, manager.UserQualityLevel);

        // A quality that the player has chosen stays the same in a new scene.
        manager.UserQualityLevel = 3;
        manager.SetupQuality();
        Load();
        Assert.Equal(2, Quality.Level);

        static void Load()
        {
            Scenes.Register("S_DESERT", () => new Empty());
            Scenes.Load("S_DESERT");
            GameLoop.StepFor(0.05);
        }
    }

    [Fact]
    public void An_effect_that_is_off_stays_off_when_played_and_goes_on_later_if_it_still_plays()
    {
        // The tank stays inactive until dust and smoke are off, so its effects first come to life
        // while they are forbidden.
        var tank = new SceneObject("tank", active: false);
        var dust = AddDust();
        var idle = AddDust();
        idle.PlaysWhenEnabled = false;
        var landing = AddDust();
        landing.PlaysWhenEnabled = false;
        var trail = new SceneObject("trail", tank).Add<Trail>();
        tank.Add<PerformaceRegister>(effects =>
        {
            effects.m_DustTerrain.AddRange([dust, idle, landing]);
            effects.m_TrailTerrain.Add(trail);
        });
        Start(1);
        Run(Slow, 3.4); // until dust and smoke are off
        tank.Active = true;
        Run(Slow, 0.1);
        // Playing a forbidden effect must show nothing now, but the wish is remembered: landing
        // starts once dust is allowed again. Nobody ever plays idle, so it has to stay still.
        landing.Play();
        Run(Slow, 1);
        Assert.False(dust.IsPlaying || landing.IsPlaying || trail.Enabled);
        Assert.Empty(landing.Particles.ToArray());
        Run(Fast, 10);
        Assert.True(dust.IsPlaying && landing.IsPlaying && trail.Enabled);
        // One more second gives the resumed effect time to emit particles, at 20 per second.
        Run(Fast, 1);
        Assert.NotEmpty(landing.Particles.ToArray());
        Assert.False(idle.IsPlaying);

        ParticleSystem AddDust() => new SceneObject("dust", tank).Add(new ParticleSystem
        {
            Settings = new ParticleSettings { Loops = true, PerSecond = 20 },
        });
    }

    [Fact]
    public void Aircraft_have_a_spot_below_them_only_where_no_real_shadows_are_drawn()
    {
        var manager = Start(1);
        var spot = AttackHelicopter.Model.Place(Vector3.Zero).Require<HeliRender>().m_ShadowMain!;
        Run(Fast, 0.1);
        Assert.True(spot.Enabled);
        manager.UserQualityLevel = 3;
        // The new choice takes effect through this call, without another frame.
        manager.SetupQuality();
        Assert.False(spot.Enabled);
    }

    [Fact]
    public void A_game_server_has_no_effects_whatever_its_owner_chose()
    {
        // Has to be set before Start. An unwatched game drops to level 0 with the listed effects
        // off, although the choice of 5 would otherwise give level 4.
        GameLoop.IsWatched = false;
        var manager = Start(5);
        Run(Fast, 0.1);
        Assert.True(
            manager.disabledDustTerrain && manager.disabledSmoke && manager.disabledRagDoll && manager.disabledShadow
                && manager.disabledCrater);
        Assert.Equal(0, Quality.Level);
    }

    [Theory]
    [InlineData(1080, false)]
    [InlineData(720, true)]
    public void A_small_display_gets_small_textures(int height, bool half)
    {
        Window.DisplayHeight = height;
        Start(0);
        Assert.Equal(half, Quality.HalfTextures);
    }

    [Theory]
    [InlineData("-tv", true, false, false)]
    [InlineData("-tv", false, true, false)] // a television has no touch
    [InlineData("-touch", true, true, true)]
    public void Some_widgets_are_hidden_on_some_devices(string device, bool notOnTv, bool notWithoutTouch, bool shown)
    {
        StartOptions.Read([device]);
        var hint = new SceneObject("hint");
        hint.Add(new DisableByDevices { m_disableOnTv = notOnTv, m_disableOnNoTouchScreen = notWithoutTouch });
        Assert.Equal(shown, hint.Active);
    }

    /// <summary>
    /// The player data has to exist before the manager, which takes the chosen level from it.
    /// </summary>
    private static PerformaceManager Start(int userLevel)
    {
        new SceneObject("player").Add(new PlayerDataManager { UserQualityLevel = userLevel });
        return new SceneObject("performance").Add<PerformaceManager>();
    }

    private static void Run(double frame, double seconds)
    {
        // Half a frame of tolerance keeps rounding errors in the sum from adding a step. For 0.3
        // seconds of slow frames the bound is 0.275, which gives exactly six steps.
        for (var passed = 0.0; passed < seconds - frame / 2; passed += frame)
            GameLoop.Step(frame);
    }

    /// <summary>
    /// Lists the effects that are off. Each name after dust brings its own leading space, so smoke
    /// alone would give " smoke".
    /// </summary>
    private static string Off(PerformaceManager manager) =>
        (manager.disabledDustTerrain ? "dust" : "") + (manager.disabledSmoke ? " smoke" : "")
            + (manager.disabledRagDoll ? " ragdolls" : "");

    /// <summary>
    /// Toasts are counted by their text in the log, so no user interface is needed.
    /// </summary>
    private void Listen(string text, string stackTrace, LogKind kind)
    {
        if (text.Contains(Strings.DecresseLevelMsg))
            toasts.Add(text);
    }

    private sealed class Empty : Scene
    {
        protected override IEnumerable<float> Build() => [1];
    }
}
