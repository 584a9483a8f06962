using Ironvale.Content.Maps;
using Ironvale.Foundation;

namespace Ironvale.Gallery.Exhibits;

/// <summary>A whole map, seen as in a match but from farther away. Derive one class for each map.</summary>
public abstract class MapExhibit(BattleMap map) : Exhibit
{
    // The direction of a match's camera.
    private static readonly Quaternion Direction = Rotations.FromEuler(42, 34, 0);

    public override string About => $"the map {map.Name}";

    public override void Show()
    {
        GameLayers.Define();
        foreach (var _ in map.BuildScenery())
        {
        }
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.HalfHeight = MathF.Max(map.Bounds.Width, map.Bounds.Height) * 0.42f;
        camera.Far = 600;
        camera.ShowsGroundMarks = true;
        map.Light(camera);
        var centre = new Vector3(map.Bounds.Centre.X, 0, map.Bounds.Centre.Y);
        camera.Object.SetPose(centre + Vector3.Transform(new Vector3(0, 0, -200), Direction), Direction);
    }
}
