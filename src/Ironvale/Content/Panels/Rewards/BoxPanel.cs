/*
 * Builds the hall where the player picks one of several crates. Fill lays out the ground, lights,
 * shadows, crates and prizes, with AddCrate and AddReward called once for each place in the row.
 * The resulting arrays go to UIDailyReward, along with the Rig template, which holds the camera
 * and the turned holder for a crate's picture. Crate and reward with the same index stand at the
 * same x, so the arrays must keep the same order.
 */
using Ironvale.Content.Items;
using Ironvale.Content.Panels.Parts;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.Garage.Rewards;
using Ironvale.UI.Framework;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels.Rewards;

/// <summary>
/// A dark hall with a row of crates, from which the player chooses one. The behaviour is in <see cref="UIDailyReward"/>.
/// </summary>
internal static class BoxPanel
{
    private const int Crates = 3;
    /// <summary>
    /// Measured from middle to middle. With crates of 310 units, 66 remain between two clickable
    /// areas.
    /// </summary>
    private const float Distance = 376;
    private const float CrateSide = 310;

    // The picture of a crate is much larger than the crate, so that it also shows the flying pieces when the crate is opened.
    // Within PictureEdge of the picture's border, the pieces fade out.
    private const float PictureSide = 960;
    private const float PictureEdge = 130;

    // The distance from the camera to the crate in metres. It must be less than the length of the ray with which UIDailyReward
    // finds the clicked crate.
    private const float CameraDistance = 9.4f;

    private static readonly Material Grey = new("lost prize");

    private static readonly Color Night = Color.FromRgb(0x0A0F1C);
    private static readonly Color Bright = new(1.25f, 1.25f, 1.25f);
    private static readonly Color Floor = Color.FromRgb(0x34426F);

    /// <summary>
    /// A pool of light around (0.5, 0.72) that blends from Night to Floor. At its centre both
    /// factors are 1, which gives the pure Floor colour. At a Y of 0.46, where the floor begins,
    /// the light has dropped to about 0.46 and only 0.22 of it counts, so about a tenth of Floor
    /// remains.
    /// </summary>
    private static readonly Texture Ground = new("night floor", 320, 180, static painter => painter.Fill(static at =>
    {
        var from = (at - new Vector2(0.5f, 0.72f)) * new Vector2(1.5f, 2.6f);
        var light = MathF.Exp(-from.LengthSquared() * 1.7f);
        var isFloor = Math.Clamp((at.Y - 0.46f) / 0.16f, 0, 1);
        return Color.Lerp(Night, Floor, light * (0.22f + 0.78f * isFloor)).WithAlpha(1);
    }));

    /// <summary>
    /// The darkness stays at 0.62 up to about 0.065 from the centre, then falls evenly to 0 at 0.5,
    /// so the shadow ends at the picture's border without a visible edge.
    /// </summary>
    private static readonly Texture Shadow = new("crate's shadow", 96, 48, static painter => painter.Fill(static at =>
        Color.Black.WithAlpha(0.62f * Math.Clamp(1.15f - (at - new Vector2(0.5f)).Length() * 2.3f, 0, 1))));

    private static readonly Template Rig = new("CrateRig", static rig =>
    {
        var layer = Layers.Number("MeshPreview");
        var rotator = new SceneObject("Rotator", rig) { Layer = layer, LocalRotation = Rotations.FromEuler(0, 28, 0) };
        var turned = Rotations.FromEuler(22, 0, 0);
        var eye = new SceneObject("Camera", rig) { LocalRotation = turned };
        // Moves the camera back along its own line of sight from a point 0.75 m above the rig's
        // origin, so that point stays in the middle of the picture whatever the tilt or distance.
        // At 22 degrees and 9.4 m, the camera is about 4.3 m high and 8.7 m back.
        eye.LocalPosition = new Vector3(0, 0.75f, 0) + Vector3.Transform(new Vector3(0, 0, -CameraDistance), turned);
        var camera = eye.Add<Camera>(static camera =>
        {
            camera.Enabled = false;
            camera.IsOrthographic = false;
            camera.FieldOfView = 37.7f;
            camera.Far = 30;
            camera.Lighting.SunDirection = Vector3.Normalize(new Vector3(0.12f, -0.95f, 0.9f));
            camera.Lighting.Sun = new Color(1.15f, 0.92f, 0.7f);
            camera.Lighting.Sky = new Color(0.46f, 0.5f, 0.66f);
            camera.Lighting.Earth = new Color(0.26f, 0.26f, 0.38f);
        });
        // The mask has a single bit, so the camera shows only objects on the preview layer, the
        // one the rotator is on. A layer of 5, for example, would give 32.
        camera.LayerMask = 1 << layer;
        // With a speed of 0, the preview doesn't turn its crate.
        rotator.Add(new MeshPreviewRotator { drawingCamera = camera, xAnimatingRotationSpeed = 0 });
    });

    /// <summary>
    /// Static fields are initialised before this constructor's body runs, so Grey exists here. Each
    /// reward is given this same material.
    /// </summary>
    static BoxPanel() => Grey.Properties.Set("_EffectAmount", 1);

    public static void Fill(WindowsManager windows)
    {
        var panel = windows.m_DailyReward!;
        // Each kind of thing has its own container, so that it keeps its level across the whole
        // row. This matters because the lights and the crates' pictures are far wider than the
        // distance between crates and overlap their neighbours.
        panel.AddImage("Ground", Ground);
        var lights = panel.Add("Lights");
        var shadows = panel.Add("Shadows");
        var row = panel.Add("Crates");
        var prizes = panel.Add("Prizes");
        var crates = new RenderTextureConsumer[Crates];
        var rewards = new UIItemReward[Crates];
        for (var i = 0; i < Crates; i++)
        {
            // Centres the row: three crates stand at -376, 0 and 376. Dividing by 2f rather than 2
            // keeps an even number centred too.
            var x = (i - (Crates - 1) / 2f) * Distance;
            var shadow = shadows.AddImage($"Shadow {i}", Shadow);
            shadow.TakesPointer = false;
            shadow.Rect.At(Align.Centre, x, -126, 420, 160);
            crates[i] = AddCrate(row, i, x);
            rewards[i] = AddReward(prizes, lights, i, x);
        }
        var question = panel.AddLabel("Question", Phrase.Of("BoxPanel.tx_title"), Theme.Display, Align.Centre);
        question.Rect.At(Align.Centre, 0, 250, 1000, 60);
        var go = panel.AddMenuButton("Continue", Phrase.Of("Geral.Continue"), Theme.AccentButton);
        go.Rect.At(Align.Bottom, 0, 40, 260, 60);
        go.Clicked.Add(windows.PressBackButton);
        // The middle crate gets the focus first, which is index 1 of 3.
        panel.FocusesFirst(crates[Crates / 2].Object.Require<Button>());
        go.Object.Add(new UISelectOnInputProxy
        {
            m_UISelectOnInputRef = panel.Object.Require<UISelectOnInput>(),
            selectedObject = go.Object,
        });
        panel.Object.Add(new UIDailyReward
        {
            m_PreviewPrefab = Rig,
            m_CratePrefab = RewardCrate.Template,
            m_RenderTexture = crates,
            m_Crates = row.Object.Add<UiGroup>(),
            m_itemDailyRewards = rewards,
            m_Question = question.Object,
            m_Continue = go,
            m_audioSelected = InterfaceSounds.Achievement,
        });
    }

    private static RenderTextureConsumer AddCrate(UiRect row, int number, float x)
    {
        var ground = row.AddImage($"Crate {number}");
        // The ground is invisible but sets the clickable area. The picture reaches 480 units from
        // its middle, past the middle of the next crate, so it must not take the pointer itself.
        ground.Color = Color.Clear;
        ground.Rect.At(Align.Centre, x, 0, CrateSide, CrateSide);
        var button = ground.Object.Add<Button>();
        var picture = ground.Rect.AddImage("Picture");
        picture.TakesPointer = false;
        picture.Softness = PictureEdge;
        picture.Rect.At(Align.Centre, 0, 0, PictureSide, PictureSide);
        // The button's own image is clear, so its visual states have to act on the picture.
        button.TargetGraphic = picture;
        ground.Object.Add(new UIHighlighted { m_ImageToHighlight = picture, m_HighlightedColor = Bright });
        return ground.Object.Add(new RenderTextureConsumer { Image = picture });
    }

    /// <summary>
    /// Splits a reward between two containers: the light goes behind the crates, and the picture
    /// and texts go in front. The behaviour is on the prize's place and holds a reference to the
    /// light, because hiding the place alone would leave the light on.
    /// </summary>
    private static UIItemReward AddReward(UiRect prizes, UiRect lights, int number, float x)
    {
        const float side = 310;
        var light = lights.Add($"Light {number}").At(Align.Centre, x, 20, 10, 10).AddTurningLight(1000);
        var place = prizes.Add($"Prize {number}").At(Align.Centre, x, 10, side, side);
        var picture = place.AddImage("Reward");
        picture.KeepsAspect = true;
        picture.TakesPointer = false;
        picture.Rect.At(Align.Centre, 0, 0, side, side);
        var count = place.AddLabel("Count", "", Theme.Display, Align.Centre);
        // A negative offset puts a text outside the place. The count, 52 high at -52, lies
        // directly below it, while the name and the note stand above it.
        count.Rect.At(Align.Bottom, 0, -52, side, 52);
        var name = place.AddLabel("Name", "", Theme.Title, Align.Centre);
        name.Rect.At(Align.Top, 0, -72, 2 * side, 40);
        var note = place.AddLabel("Note", "", Theme.Heading, Align.Centre);
        note.Rect.At(Align.Top, 0, -34, 2 * side, 28);
        return place.Object.Add(new UIItemReward
        {
            m_RawRewardImage = picture,
            m_Splash = light.Object,
            m_TextCount = count,
            m_TextName = name,
            m_TextNote = note,
            m_Grey = Grey,
        });
    }
}
