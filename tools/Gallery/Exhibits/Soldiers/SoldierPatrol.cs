/*
 * Stages a street scene on a real map. Show defines the layers, places the catalogue, builds the
 * scenery and lights the camera, then runs one game step before it puts anything on the ground.
 * Tanks go straight through Place; soldiers go through March, which calls Place and then adds a
 * weapon and a pace. Place finds the ground with a ray, so it depends on the step before it.
 */
using Ironvale.Content.Catalogue;
using Ironvale.Content.Maps.LanternBay;
using Ironvale.Content.Soldiers;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Animation;
using Ironvale.Engine.Physics;
using Ironvale.Foundation;

namespace Ironvale.Gallery.Exhibits;

/// <summary>Soldiers beside the tanks that they escort, with the size, light and ground of a match.</summary>
public class SoldierPatrol : Exhibit
{
    private static readonly Quaternion Direction = Rotations.FromEuler(42, 34, 0);

    public override string About => "soldiers and tanks in the streets of a map, as one sees them in a match";

    public override void Show()
    {
        GameLayers.Define();
        var services = new SceneObject("Services");
        services.Add<TimeEventManager>();
        GameCatalogue.Place(services);
        var map = new LanternBay();
        foreach (var _ in map.BuildScenery())
        {
        }
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.HalfHeight = 13;
        camera.Far = 600;
        camera.ShowsGroundMarks = true;
        map.Light(camera);
        var middle = new Vector3(0, 0, 0);
        // The offset is turned by the camera's own rotation, so the middle stays 200 units
        // straight ahead whatever Direction is.
        camera.Object.SetPose(middle + Vector3.Transform(new Vector3(0, 0, -200), Direction), Direction);
        // Colliders exist after the first step.
        GameLoop.Step();

        Place(Vehicles.Models[0], middle + new Vector3(-5, 0, 2), 60);
        Place(Vehicles.Models[3], middle + new Vector3(7, 0, -3), -100);
        for (var i = 0; i < 9; i++)
        {
            March(GreenOnes[i % GreenOnes.Length], middle + new Vector3(-9 + i % 3 * 1.9f, 0, -3 - i / 3 * 1.8f), 60, i);
            March(RedOnes[i % RedOnes.Length], middle + new Vector3(8 + i % 3 * 1.9f, 0, 2 + i / 3 * 1.8f), -120, i + 2);
        }
    }

    private static readonly int[] GreenOnes = [8, 10, 9, 11, 12];
    private static readonly int[] RedOnes = [0, 2, 1, 3];

    private static void March(int look, Vector3 at, float turn, int number)
    {
        var soldier = Place(SoldierModels.All[look], at, turn);
        Armed.Give(soldier, HandWeapons.All[1 + number % 4]);
        // Numbers divisible by 4 stand still: 0, 4 and 8 among the green ones, and 4 and 8 among
        // the red ones, whose numbers start at 2.
        soldier.Require<Animator>().Set("Speed_f", number % 4 == 0 ? 0 : 0.5f);
    }

    private static SceneObject Place(Template model, Vector3 at, float turn)
    {
        // The ray starts 50 above the spot and ends 50 below it. If it hits nothing, the given
        // height stays.
        if (Probe.Ray(at + new Vector3(0, 50, 0), -Vector3.UnitY, 100, Probe.UsualLayers, out var ground, triggers: false))
            at = ground.Point;
        return model.Place(at, Rotations.FromEuler(0, turn, 0));
    }
}
