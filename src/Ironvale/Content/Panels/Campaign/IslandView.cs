using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.UI.Menus;

namespace Ironvale.Content.Panels.Campaign;

/// <summary>Shows the island in a picture, anew whenever the panel opens, since levels may have been won.</summary>
internal sealed class IslandView : Component
{
    // Of the picture's height.
    private const float HalfHeight = 8;

    private static readonly Color Won = Color.FromRgb(0x6FC45C);
    private static readonly Color Next = Color.FromRgb(0xE9861F);
    private static readonly Color Later = Color.FromRgb(0x6B7A99);

    private SceneObject? model;

    public Image Picture { get; set; } = null!;

    public UISelecteTerritory[] Territories { get; set; } = [];

    /// <summary>Units of the interface to a metre of the island.</summary>
    public static float Scale(float height) => height / 2 / HalfHeight;

    public void Show()
    {
        Remove();
        var layer = Layers.Number("MeshPreview");
        // Far from everything that other previews show.
        model = new SceneObject("Island") { Position = new Vector3(0, 0, 900) };
        // After a level the panel opens before the menu's scene has come.
        model.SurviveSceneLoads();
        new SceneObject("Sea", model) { Layer = layer }.Add(new MeshRenderer { Mesh = Island.BuildSea(), CastsShadow = false });
        for (var i = 0; i < Territories.Length; i++)
        {
            var territory = Territories[i];
            territory.SelectColor();
            var isNext = territory.m_MapImage.Color == territory.m_current;
            var isWon = territory.m_MapImage.Color == territory.m_unlock;
            var rim = isNext ? Next : isWon ? Won : Later;
            new SceneObject("Piece", model) { Layer = layer }.Add(new MeshRenderer
            {
                Mesh = Island.Build(i, rim, !isNext && !isWon, isNext ? 0.35f : 0),
            });
        }
        var turned = Rotations.FromEuler(Island.Pitch, 0, 0);
        var eye = new SceneObject("Camera", model)
        {
            LocalRotation = turned,
            LocalPosition = Vector3.Transform(new Vector3(0, 0, -40), turned),
        };
        var camera = eye.Add<Camera>(camera =>
        {
            camera.Enabled = false;
            camera.HalfHeight = HalfHeight;
            camera.Far = 80;
            camera.LayerMask = 1 << layer;
        });
        var consumer = Picture.Object.Get<RenderTextureConsumer>()
            ?? Picture.Object.Add(new RenderTextureConsumer { Image = Picture });
        consumer.OffscreenCam = camera;
        consumer.UpdateSize();
    }

    protected override void OnDisabled() => Remove();

    protected override void OnDestroyed() => Remove();

    private void Remove()
    {
        if (model.IsAlive())
            model.Destroy();
        model = null;
    }
}
