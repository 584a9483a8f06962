/*
 * Builds one simple tank from three boxes and a camera, without any game services, catalogue or
 * map, so it needs only the engine.
 */
using System.Numerics;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Objects;

namespace Ironvale.Gallery.Exhibits;

public class Tank : Exhibit
{
    public override string About => "a tank, a camera and nothing else";

    public override void Show()
    {
        var hull = new MeshBuilder()
            .Painted().Box(new(0, 0.62f, 0), new(1.35f, 0.42f, 2.5f), 0.1f, 0.9f)
            .Plain(0x4A4A4C).BothSides(b => b.Box(new(0.82f, 0.36f, 0), new(0.4f, 0.62f, 2.7f), 0.16f))
            .Build("hull");
        new SceneObject("Tank").Add<MeshRenderer>(renderer => (renderer.Mesh, renderer.Paint) = (hull, Color.FromRgb(0x4F86C6)));

        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.HalfHeight, camera.Background) = (2, Color.FromRgb(0xECE2D0));
        // The camera is about 8.49 away from the tank along the ground, and a 35 degree slope
        // drops 5.94 over that distance, so the view passes almost exactly through the origin.
        camera.Object.SetPose(new Vector3(-6, 6, -6), Rotations.FromEuler(35, 45, 0));
    }
}
