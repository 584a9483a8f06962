/*
 * Builds small still scenes of painted tanks on a patch of grass, one scene for each mode. The
 * base class lays the ground and sets the camera, then calls Place, where a subclass adds its
 * tanks with the shared helpers. A blast is only scheduled during Place: its component waits for a
 * fixed time and then creates fire, smoke and light. The moment of the picture is derived from
 * that same time, so the blast is caught while it is still fresh.
 */
using Ironvale.Content.Effects;
using Ironvale.Content.Models;
using Ironvale.Garage;

namespace Ironvale.Gallery.Exhibits;

/// <summary>The picture with which menus show a mode: a few tanks that explain it.</summary>
public abstract class ModePicture : Exhibit
{
    protected static readonly Color Red = Color.FromRgb(0xE5483A);
    protected static readonly Color Blue = Color.FromRgb(0x3F7BE0);
    protected static readonly Color Yellow = Color.FromRgb(0xF2C230);
    protected static readonly Color Cyan = Color.FromRgb(0x35C3D6);

    private const float FireAt = 0.8f;

    public override string About => "the picture of a mode in the menus";

    /// <summary>
    /// The picture is due at 1.18 seconds, 0.38 after the blast starts. Change the delay through
    /// FireAt, so that both stay in step.
    /// </summary>
    public override float SecondsBeforePicture => FireAt + 0.38f;

    public override void Show()
    {
        // ColourAt compares the squared distance from the middle with 16, shifted by a sine of up
        // to 6 either way. The worn place therefore ends between about 3.2 and 4.7 units from the
        // middle, with an uneven edge.
        var grass = new MeshBuilder().Vary(0.03f)
            .Ground(new HeightField(60, 60, 1.9f, (_, _) => 0), ColourAt);
        new SceneObject("Grass") { Rotation = Rotations.FromEuler(0, 34, 0) }
            .Add(new MeshRenderer { Mesh = grass.Build("grass"), Material = Material.Ground });
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.HalfHeight = 5;
        camera.ShowsGroundMarks = true;
        var rotation = Rotations.FromEuler(40, 0, 0);
        // The camera stands 60 units back along its own line of sight, so the point 0.9 above the
        // middle stays in the centre of the picture whatever the pitch is.
        camera.Object.SetPose(new Vector3(0, 0.9f, 0) + Vector3.Transform(new Vector3(0, 0, -60), rotation), rotation);
        Place();
    }

    protected abstract void Place();

    // Returns the colour of the ground: grass around a worn place.
    private static Color ColourAt(Vector3 at, Vector3 normal) =>
        at.X * at.X + at.Z * at.Z + 6 * MathF.Sin(at.X * 0.9f) < 16 ? Color.FromRgb(0xD2B27C)
            : Color.Lerp(Color.FromRgb(0x86AE4E), Color.FromRgb(0x9CC060), 0.5f + 0.5f * MathF.Sin(at.X * 0.5f + at.Z * 0.7f));

    protected static SceneObject AddTank(Template model, float x, float z, float turn, Color colour)
    {
        var tank = model.Place(new Vector3(x, 0, z), Rotations.FromEuler(0, turn, 0));
        PreviewPaint.Paint(tank, colour);
        return tank;
    }

    protected static void AddWreck(Template model, float x, float z, float turn) =>
        Diorama.Blasts.Burn(AddTank(model, x, z, turn, Color.FromRgb(0x4A4542)));

    protected static void Explode(float x, float z) => new SceneObject("Blast").Add(new Later { At = new Vector3(x, 0.5f, z) });

    private sealed class Later : Component
    {
        public Vector3 At { get; init; }

        protected override void OnFirstFrame() => StartRoutine(Explode());

        private IEnumerator<Wait?> Explode()
        {
            yield return Wait.Seconds(FireAt);
            // A span can't live across a yield, so this one is created after the wait, with no
            // further yield behind it.
            ReadOnlySpan<ParticleSettings> kinds =
            [
                Clouds.Fireball.Scaled(3), Clouds.Halo.Scaled(1.6f), Clouds.Smoke.Scaled(2),
                ParticleKinds.Sparks with { Burst = 40, Speed = new(4, 11) },
            ];
            foreach (var kind in kinds)
                new SceneObject("Fire") { Position = At, Rotation = Rotations.Look(Vector3.UnitY) }
                    .Add(new ParticleSystem { Settings = kind });
            new SceneObject("Light") { Position = At + Vector3.UnitY }
                .Add(new PointLight { Colour = new(1, 0.62f, 0.32f), Range = 8, Intensity = 1.6f });
        }
    }
}

public sealed class ModeFreeForAll : ModePicture
{
    protected override void Place()
    {
        // The turns are in degrees and point the tanks roughly at the blast. From (-5.2, -2.2), a
        // turn of 62 leads to about z 0.6 at x 0, where the blast is.
        AddTank(Badger.Model, -5.2f, -2.2f, 62, Red);
        AddTank(Lynx.Model, -4, 3.6f, 122, Blue);
        AddTank(Boar.Model, 4.4f, 3.8f, 236, Yellow);
        AddTank(Owl.Model, 5.2f, -2.2f, 298, Cyan);
        Explode(0, 0.6f);
    }
}

public sealed class ModeTeamDeathmatch : ModePicture
{
    protected override void Place()
    {
        AddTank(Badger.Model, -4.2f, -2, 74, Blue);
        AddTank(Lynx.Model, -5.8f, 3, 98, Blue);
        AddTank(Boar.Model, 5.8f, 3, 262, Red);
        AddTank(Badger.Model, 4.4f, -2, 286, Red);
        Explode(0.4f, 2.4f);
    }
}

public sealed class ModeLastManStanding : ModePicture
{
    protected override void Place()
    {
        // The winner stands in the middle. The burning wrecks tell the story here, so no blast is
        // scheduled.
        AddTank(Badger.Model, 0, 0, 150, Yellow);
        AddWreck(Lynx.Model, -5.6f, 2.6f, 70);
        AddWreck(Boar.Model, 5.6f, 3, 215);
        AddWreck(Owl.Model, 5.6f, -2.6f, 320);
    }
}
