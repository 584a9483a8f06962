/*
 * Shows a whole map from the angle of a match's camera. All makes one exhibit for each listed
 * scene, and Show finds the map's class by that name, builds it and fits the camera to its bounds.
 */
using Ironvale.Content.Maps;
using Ironvale.Engine.Platform;
using Ironvale.Foundation;

namespace Ironvale.Gallery.Exhibits;

/// <summary>A whole map, seen as in a match but from farther away. All maps for matches are shown.</summary>
public sealed class MapExhibit(string scene) : Exhibit
{
    // The direction of a match's camera.
    private static readonly Quaternion Direction = Rotations.FromEuler(42, 34, 0);

    /// <summary>
    /// The entry for a random scene is left out, as it names no map to build.
    /// </summary>
    public static IEnumerable<MapExhibit> All => ContentFile.ReadList<MapEntry>("Maps/multiplayer.json")
        .Where(static map => map.Scene != GameConsts.K_RANDOM_SCENE).Select(static map => new MapExhibit(map.Scene));

    public override string Name => NameOf("Map" + scene);

    public override string About => $"the map {scene}";

    public override void Show()
    {
        GameLayers.Define();
        // The scene must equal the name of a class beside BattleMap that can be made without
        // arguments; First throws if there is none.
        var map = (BattleMap)Activator.CreateInstance(typeof(BattleMap).Assembly.GetTypes().First(type => type.Name == scene))!;
        foreach (var _ in map.BuildScenery())
        {
        }
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.HalfHeight = MathF.Max(map.Bounds.Width, map.Bounds.Height) * 0.42f;
        camera.Far = 600;
        camera.ShowsGroundMarks = true;
        map.Light(camera);
        // The bounds are flat, so their Y is the map's z.
        var centre = new Vector3(map.Bounds.Centre.X, 0, map.Bounds.Centre.Y);
        camera.Object.SetPose(centre + Vector3.Transform(new Vector3(0, 0, -200), Direction), Direction);
    }
}
