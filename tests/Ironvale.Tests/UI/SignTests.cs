/*
 * Checks the signs that hang over vehicles: a countdown bar, a health bar and a player's name. The
 * constructor fixes the window size and sets up one vehicle and a camera that looks down at it,
 * since the names are measured in screen pixels. The tests change a value, a rotation or the zoom,
 * step the loop where a sign updates per frame, and read the resulting sizes, colours and places.
 */
using Ironvale.Combat.Damage;
using Ironvale.Content.Panels;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.UI;

public class SignTests : GameTest
{
    private readonly SceneObject vehicle;
    private readonly Camera camera;

    public SignTests()
    {
        Window.Resize(1280, 720);
        vehicle = new SceneObject("vehicle");
        vehicle.Add(new MeshRenderer { Mesh = new MeshBuilder().Box(default, new(3, 1, 4)).Build("box") });
        camera = new SceneObject("camera").Add<Camera>();
        // As far above as behind and tilted by 45 degrees, the camera looks straight at the
        // origin, where the vehicle stands.
        camera.Object.SetPose(new Vector3(0, 40, -40), Rotations.FromEuler(45, 0, 0));
    }

    [Fact]
    public void A_turrets_bar_runs_out_once_a_second_in_its_owners_colour()
    {
        var bar = vehicle.Add(new UIBarCanvas { m_PrefabBar = VehicleSigns.Time });
        // With the same colour for full and empty, the bar keeps it at whatever value it has.
        bar.fullColor = bar.zeroColor = new Color(0, 0, 1);
        bar.Initialize();
        var shown = vehicle.Children[0];
        Assert.Equal(new Vector2(4.8f), shown.Require<UiRect>().Size);
        bar.value = 1;
        // The second countdown replaces the first.
        bar.CountDownBar(60);
        bar.CountDownBar(2.5f);
        var values = new List<float>();
        for (var i = 0; i < 240; i++)
        {
            // A value is noted when it differs from the last one. A bar that shrank smoothly would
            // add far more than three values and fail.
            if (values.Count == 0 || values[^1] != bar.value)
                values.Add(bar.value);
            GameLoop.Step();
        }
        // A countdown of 2.5 seconds takes 1 / 2.5 = 0.4 off the bar each second, which gives 1,
        // 0.6 and 0.2.
        Assert.Equal([1, 0.6f, 0.2f], values.Select(static value => MathF.Round(value, 1)));
        Assert.Equal(new Color(0, 0, 1), shown.GetInTree<Slider>()!.Fill!.Object.Require<Panel>().Color);
        bar.Hide();
        Assert.False(shown.Active);
        // Hiding keeps the bar's object, and a second Initialize shows it again. Destroy removes
        // the object itself.
        bar.Initialize();
        Assert.True(shown.Active);
        bar.Destroy();
        Assert.False(shown.IsAlive());
    }

    [Fact]
    public void A_health_bar_follows_the_health_for_any_maximum()
    {
        // A maximum other than 100 exposes a bar that takes the health itself for a percentage.
        var health = new Patient { Full = 250, currentHealth = 250 };
        var sign = VehicleSigns.Health.Make(vehicle);
        var bar = sign.Require<UIHealthBar>();
        bar.m_FullHealthColor = new(0, 1, 0);
        bar.m_ZeroHealthColor = new(1, 0, 0);
        bar.ConfigureUIHealt(health);
        health.Hurt(125);
        var slider = sign.GetInTree<Slider>()!;
        // No step has run since the damage, so the health event alone must have updated the bar.
        // 125 of 250 is one half, and the colour is halfway between green and red.
        Assert.Equal((0.5f, new Color(0.5f, 0.5f, 0)), (slider.Value / slider.Maximum, bar.m_FillImage.Color));
        GameLoop.Step();
        Assert.Equal(new Vector2(4.8f), sign.Require<UiRect>().Size);

        // The bar of a living vehicle is never empty.
        health.Hurt(124.9f);
        GameLoop.Step();
        // About 0.1 of 250 is left, which would be too thin to see. The filling therefore stays at
        // least as wide as it is high, until the next hit takes the health below zero.
        Assert.True(slider.Fill!.Size.X >= slider.Fill.Size.Y);
        health.Hurt(1);
        Assert.False(slider.Fill.Object.ActiveInTree);
    }

    [Fact]
    public void A_name_above_a_turning_tank_stays_upright_and_keeps_its_size()
    {
        var sign = VehicleSigns.Name.Make(vehicle);
        // The name contains markup and the colour is black. The markup must not be interpreted,
        // and the colour must be lightened to be readable.
        sign.Require<NameCanvas>().Show("<size=90>Bo", Color.Black);
        var text = sign.Require<NameCanvas>().m_NameText;
        Assert.True(text.Color.G > 0.5f);
        Assert.False(text.Tags);
        var places = new List<Rect>();
        // The second pass turns the tank, and the third doubles the visible height, which halves
        // the tank on the screen. The text has to keep its height within half a pixel through
        // both.
        foreach (var (turn, zoom) in (ReadOnlySpan<(float, float)>)[(0, 10), (130, 10), (0, 20)])
        {
            vehicle.Rotation = Rotations.FromEuler(0, turn, 0);
            camera.HalfHeight = zoom;
            GameLoop.Step();
            places.Add(text.Rect.ScreenArea);
        }
        var tank = camera.WorldToScreen(vehicle.Position);
        Assert.All(places, place =>
        {
            Assert.Equal(tank.X, place.Centre.X, 0.5f);
            Assert.True(place.Y > tank.Y);
            Assert.Equal(places[0].Height, place.Height, 0.5f);
        });
    }

    [Fact]
    public void Of_names_that_would_cover_each_other_one_is_shown()
    {
        var names = new List<UiGroup>();
        for (var i = 0; i < 3; i++)
        {
            var tank = new SceneObject("tank") { Position = new Vector3(i * 4.4f, 0, i * 0.2f) };
            var sign = VehicleSigns.Name.Make(tank).Require<NameCanvas>();
            sign.Show("Somebody", Color.White);
            names.Add(sign.Object.Require<UiGroup>());
        }
        // The first tank is nearest to the camera and its name wins over the second. A hidden name
        // must not hold its place, or the third would disappear as well.
        GameLoop.StepFor(1);
        // The second name lies over both others, which don't touch each other.
        Assert.Equal([1, 0, 1], names.Select(static name => name.Alpha));
    }

    /// <summary>
    /// A health source under the test's control. Hurt lowers the value without a limit at zero and
    /// then raises the event, and IsDeath stays false, so the bar can react to nothing but the
    /// value.
    /// </summary>
    private sealed class Patient : IHealth
    {
        public float Full;

        public event Action? onChangeHealth;
        /// <summary>
        /// Subscribers are dropped, because nothing here raises this event.
        /// </summary>
        public event dlgOnDeath? onDeath { add { } remove { } }

        public SceneObject Object => null!;
        public float addOnArmor { get; set; }
        public float armor { get; set; }
        public float currentHealth { get; set; }
        public List<Ironvale.Match.SpawnPoint> spawnPoints { get; set; } = [];

        public void Hurt(float by)
        {
            currentHealth -= by;
            onChangeHealth?.Invoke();
        }

        public float GetStartingHealth() => Full;
        public bool IsDeath() => false;
        public void TakeDamage(float pAmount, SceneObject? pByEnemy, Ironvale.Combat.Weapons.Weapon pWeaponType) { }
        public void RestoreHealth(float pAmount) { }
        public void SetShieldLevel(float pLevel) { }
        public void SendAddOnToServer() { }
    }
}
