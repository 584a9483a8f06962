/*
 * Builds small scenes in which a menu can show a vehicle: a rotator, an optional ground and a
 * camera with its own light. The templates differ in the ground and light that they pass to Build,
 * and Parked also changes the rotator afterwards. The ground hangs on the rotator and turns with
 * it, while the camera hangs on the rig and stands still. The two grounds are meshes made in code,
 * with their surface at about height zero.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Garage;

namespace Ironvale.Content.Panels.Parts;

/// <summary>The grounds on which menus show vehicles, with a camera and light.</summary>
internal static class PreviewRigs
{
    /// <summary>A turntable below a warm lamp, for the garage.</summary>
    public static readonly Template Turntable = new("GarageTurntable", static rig => Build(rig, Template.Share(BuildTurntable), new Lighting
    {
        SunDirection = Vector3.Normalize(new Vector3(0.35f, -1.2f, 0.55f)),
        Sun = new Color(1.05f, 0.86f, 0.62f),
        Sky = new Color(0.44f, 0.48f, 0.62f),
        Earth = new Color(0.2f, 0.22f, 0.32f),
    }));

    /// <summary>A piece of a meadow, for carousels of vehicles outside the garage.</summary>
    public static readonly Template Meadow = new("PreviewMeadow", static rig => Build(rig, Template.Share(BuildMeadow), new Lighting()));

    /// <summary>No ground, for panels that are shown during a match.</summary>
    public static readonly Template Bare = new("PreviewBare", static rig => Build(rig, null, new Lighting()));

    /// <summary>No ground and no turning, for lists, where many turning vehicles would distract the player.</summary>
    public static readonly Template Parked = new("PreviewParked", static rig =>
    {
        // This must come first, since it adds the rotator that the next line looks up. The lines
        // after that replace values that Build has set or left at their defaults.
        Build(rig, null, new Lighting());
        var rotator = rig.GetInTree<MeshPreviewRotator>(includeInactive: true)!;
        rotator.Object.LocalRotation = Rotations.FromEuler(0, ParkedTurn, 0);
        rotator.xAnimatingRotationSpeed = 0;
        rotator.m_TankOffsetFactor = 0.14f;
        rotator.m_CamMovementSmoothing = rotator.m_CamSizeSmoothing = 0;
        rotator.cameraSizePadding = 0.65f;
    });

    private const float ParkedTurn = 222;

    // The rotation of the vehicle about the vertical axis, in degrees, at which the camera sees its front and one side.
    private const float FirstTurn = 242;

    private static void Build(SceneObject rig, Mesh? ground, Lighting light)
    {
        // The camera's mask contains only this layer, so whatever should appear in the preview
        // must be on it too.
        var layer = Layers.Number("MeshPreview");
        var rotator = new SceneObject("Rotator", rig) { Layer = layer, LocalRotation = Rotations.FromEuler(0, FirstTurn, 0) };
        if (ground is not null)
            new SceneObject("Ground", rotator) { Layer = layer }.Add(new MeshRenderer { Mesh = ground });
        var turned = Rotations.FromEuler(25, 0, 0);
        var eye = new SceneObject("Camera", rig) { LocalRotation = turned };
        // Moves the camera back by 20 along its own tilted axis from a point 1.05 above the
        // ground. With a tilt of 25 degrees it ends up about 9.5 high and 18.1 back, and that
        // point is halfway to the far limit of 40.
        eye.LocalPosition = new Vector3(0, 1.05f, 0) + Vector3.Transform(new Vector3(0, 0, -20), turned);
        var camera = eye.Add<Camera>(camera =>
        {
            camera.Enabled = false;
            camera.HalfHeight = 2.45f;
            camera.Far = 40;
            camera.LayerMask = 1 << layer;
            // The light is copied value by value, so a further value set in a template's Lighting
            // has no effect until it is copied here too.
            camera.Lighting.SunDirection = light.SunDirection;
            camera.Lighting.Sun = light.Sun;
            camera.Lighting.Sky = light.Sky;
            camera.Lighting.Earth = light.Earth;
        });
        rotator.Add(new MeshPreviewRotator { drawingCamera = camera });
    }

    private static Mesh BuildTurntable()
    {
        const float radius = 3.05f;
        const int marks = 16;
        var b = new MeshBuilder().Vary(0.02f)
            .Plain(0x38425A).Cylinder(new(0, -0.34f, 0), new(0, -0.16f, 0), radius + 0.08f, radius + 0.04f, 40)
            .Plain(0x4D5973).Cylinder(new(0, -0.16f, 0), new(0, 0, 0), radius, radius - 0.04f, 40)
            .Plain(0x59657F).Cylinder(new(0, 0, 0), new(0, 0.012f, 0), radius * 0.8f, radius * 0.8f, 40);
        b.Plain(0xFFB347);
        // The marks are 22.5 degrees apart; 360f keeps the division from being cut to 22. Their
        // distance of 2.745 puts them between the raised disc, which ends at 2.44, and the rim at
        // 3.01.
        for (var i = 0; i < marks; i++)
            b.At(Vector3.Zero, i * 360f / marks).Box(new(0, 0.006f, radius * 0.9f), new(0.62f, 0.02f, 0.26f), 0);
        return b.Build("turntable");
    }

    private static Mesh BuildMeadow()
    {
        var b = new MeshBuilder().Vary(0.04f)
            .Plain(0x8A6B47).Cylinder(new(0, -0.5f, 0), new(0, -0.14f, 0), 2.5f, 2.85f, 22)
            .Plain(0x86B355).Cylinder(new(0, -0.14f, 0), new(0, 0, 0), 2.95f, 2.85f, 22);
        // The fixed seed gives the same meadow each time. Another call to Between changes
        // everything placed after it.
        var chance = new RandomSource(4);
        for (var i = 0; i < 9; i++)
        {
            // Each item has its own sector of 40 degrees and moves by at most 25 within it, so
            // neighbours stay at least 15 degrees apart. The distance stays inside the grass,
            // whose top has a radius of 2.85.
            var at = Vector3.Transform(
                new Vector3(0, 0, chance.Between(2.3f, 2.6f)), Rotations.FromEuler(0, i * 40 + chance.Between(0, 25), 0));
            if (i % 3 == 0)
                b.Plain(0x9A968E).Rock(at, chance.Between(0.1f, 0.2f));
            else
                b.Plain(0x5E8F3E).Bush(at, chance.Between(0.12f, 0.24f));
        }
        return b.Build("preview meadow");
    }
}
