/*
 * Tests shields from three sides: the bubble that shows one, the generator that rebuilds one, and
 * the vehicle that gets a bubble while its shield holds. Rovers serve as the protected vehicles.
 * Strength is read back through Brightness, where 4 means the level at which the bubble was shown.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Shields;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Items;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Tests.Combat.Items;

public class ShieldTests : BattleTest
{
    [Theory]
    [InlineData(40, 40, 4)]
    [InlineData(40, 10, 1)]
    [InlineData(40, 60, 6)]
    [InlineData(0, 10, 0)]
    public void A_bubble_shines_as_brightly_as_its_shield_is_strong(float whenShown, float now, float brightness)
    {
        Serve();
        var rover = Rover.Place(Vector3.Zero);
        var bubble = ShieldBubble.Template.Place().Require<shield>();
        // The bubble was used before, for a shield that was as strong as this one is now. Its brightness must not depend on that.
        bubble.ShowShield(rover, rover.Require<HealthCustom>(), 1, 100, now);
        bubble.Hide();
        // Showing sets the full level, and later values are measured against it: 4 * 10 / 40 gives
        // a brightness of 1, and 60 gives 6. A full level of 0 must give 0, not the result of a
        // division by zero.
        bubble.ShowShield(rover, rover.Require<HealthCustom>(), 5, whenShown, whenShown);
        bubble.value = now;
        Assert.Equal(
            (brightness, new Vector3(6), rover, true),
            (Brightness(bubble), bubble.Object.LocalScale, bubble.owner, bubble.Object.Require<Collider>().Enabled));
        bubble.Hide();
        Assert.Equal((0, false), (Brightness(bubble), bubble.Object.Require<Collider>().Enabled));
    }

    [Fact]
    public void A_generator_rebuilds_a_shield_every_two_seconds_but_not_that_of_a_wreck()
    {
        Serve(withClient: true);
        var health = Rover.Place(Vector3.Zero).Require<HealthCustom>();
        var levels = new List<float>();
        // The event reports a share of the starting health, so it is multiplied back into points.
        health.shieldChanged += share => levels.Add(MathF.Round(share * health.startingHealth));
        var generator = ShieldRegenerator.Template.Place().Require<OwnerShieldAutoRegeneration>();
        // These three seconds without a leader must not count: the first two-second interval
        // starts at SetLeader, which is why nothing has happened 1.9 seconds after it.
        GameLoop.StepFor(3);
        generator.SetLeader(health.Object);
        GameLoop.StepFor(1.9);
        Assert.Empty(levels);
        GameLoop.StepFor(0.2);
        // A new shield gets its full strength first, because the bubble takes the first level that it shows as the full one.
        Assert.Equal([60, 10], levels);
        // Two intervals end within the next four seconds. The first would raise 55 by 10 to 65 but
        // stops at the limit of 60, and the second changes nothing, so it raises no event.
        health.SetShieldLevel(55);
        GameLoop.StepFor(4);
        Assert.Equal([60, 10, 55, 60], levels);
        health.SetShieldLevel(0);
        health.StartSelfDestory(0);
        GameLoop.StepFor(3);
        Assert.Equal(0, health.shieldLevel);
    }

    [Fact]
    public void A_vehicle_has_a_bubble_as_long_as_its_shield_holds()
    {
        Serve();
        new SceneObject(Util.k_Pool).Add<Pool>();
        var health = Rover.Place(Vector3.Zero).Require<HealthCustom>();
        health.m_ShieldPrefab = ShieldBubble.Template;
        // The second round shows that a vehicle whose shield broke gets a bubble again. In each,
        // 30 damage leaves 10 of 40, a brightness of 1, and the next 30 exceed what is left.
        for (var i = 0; i < 2; i++)
        {
            health.SetShieldLevel(40);
            var bubble = Assert.Single(Scenes.FindAll<shield>());
            Assert.Equal((health.Object, 4), (bubble.owner, Brightness(bubble)));
            health.TakeDamage(30, null, Weapon.TankShell);
            Assert.Equal(1, Brightness(bubble));
            health.TakeDamage(30, null, Weapon.TankShell);
            GameLoop.StepFor(3);
            Assert.Empty(Scenes.FindAll<shield>());
        }
        health.SetShieldLevel(40);
        health.Object.Destroy();
        GameLoop.StepFor(3);
        Assert.Empty(Scenes.FindAll<shield>());
    }

    private static float Brightness(shield bubble) => bubble.Object.Require<MeshRenderer>().Properties.GetFloat("_Gamma");
}
