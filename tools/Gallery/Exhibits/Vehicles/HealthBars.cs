/*
 * Compares health bars on five strips of ground, each with the same five shares of health. Show
 * builds a strip and its row of vehicles together, and Place makes a bar for each vehicle.
 */
using Ironvale.Combat.Damage;
using Ironvale.Content.Panels;
using Ironvale.Engine.Multiplayer;
using Ironvale.UI.Hud;

namespace Ironvale.Gallery.Exhibits;

/// <summary>The bars of whole and damaged vehicles as small as in a battle, on five colours of ground.</summary>
public class HealthBars : Exhibit
{
    private static readonly int[] Grounds = [0x8FBF5A, 0xD8BC88, 0xE0A060, 0xEEF4FB, 0x5A5A74];
    private static readonly float[] Shares = [1, 0.75f, 0.5f, 0.3f, 0.1f];

    public override string About => "health bars as small as in a battle, on five grounds";

    public override void Show()
    {
        Vehicles.PlaceStage(0xD8D2C0);
        for (var ground = 0; ground < Grounds.Length; ground++)
        {
            var middle = new Vector3(0, 0, (2 - ground) * 9);
            // Strips 8.6 deep lie 9 apart, so a gap of 0.4 shows the stage between them.
            var field = new MeshBuilder().Vary(0.02f).Plain(Grounds[ground]).Box(default, new(60, 0.04f, 8.6f), 0);
            new SceneObject("Field") { Position = middle }.Add(new MeshRenderer
            {
                Mesh = field.Build("field"),
                CastsShadow = false,
            });
            for (var i = 0; i < Shares.Length; i++)
                Place(middle + new Vector3((i - 2) * 10, 0, -1), Shares[i]);
        }
        Vehicles.Look(42, 18);
    }

    private static void Place(Vector3 at, float share)
    {
        var vehicle = Vehicles.Models[0].Place(at);
        // The health lives on an object of its own, while the bar is made for the vehicle, so the
        // two are linked by hand. The share is set before the bar is configured with it.
        var owner = new SceneObject("Owner");
        owner.Add<NetObject>();
        var health = owner.Add<HealthCustom>();
        health.currentHealth = health.startingHealth * share;
        var bar = VehicleSigns.Health.Make(vehicle).Require<UIHealthBar>();
        bar.ConfigureUIHealt(health);
        bar.Side = Side.Friend;
    }
}
