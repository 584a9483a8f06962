using Ironvale.Content.Maps.Building;
using Ironvale.Content.Scenes;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.UI.Hud;
using Ironvale.UI.Menus;

namespace Ironvale.Content.Panels.Campaign;

/// <summary>
/// Shows the campaign's island, which has one piece for each level, in a picture. It builds the island again whenever the panel
/// opens, since the state of levels may have changed.
/// </summary>
internal sealed class IslandView : Component
{
    // Half the height of the picture, in metres of the island.
    private const float HalfHeight = 9.3f;

    private static readonly Color Won = Color.FromRgb(0x6FC45C);
    private static readonly Color Next = Color.FromRgb(0xFFCB6B);
    private static readonly Color Later = Color.FromRgb(0x7484AC);
    private static readonly Color Chosen = Color.FromRgb(0xFF8A0A);

    private static readonly Color Unreached = Color.FromRgb(0x6C7896);

    private SceneObject? model;
    private MeshRenderer frame = null!;
    private SceneObject player = null!;

    public Image Picture { get; set; } = null!;

    public UISelecteTerritory[] Territories { get; set; } = [];

    /// <summary>
    /// Returns the number of interface units that show one metre of the island, in a picture of the given height.
    /// </summary>
    public static float Scale(float height) => height / 2 / HalfHeight;

    public void Show()
    {
        Remove();
        var layer = Layers.Number("MeshPreview");
        // The model is far away from the things that other previews show.
        model = new SceneObject("Island") { Position = new Vector3(0, 0, 900) };
        // After a level the panel opens before the menu's scene is loaded.
        model.SurviveSceneLoads();
        new SceneObject("Sea", model) { Layer = layer }.Add(new MeshRenderer { Mesh = Island.BuildSea(), CastsShadow = false });
        new SceneObject("Boat", model) { Layer = layer }.Add(new MeshRenderer { Mesh = IslandBoat.Build() });
        for (var i = 0; i < Territories.Length; i++)
        {
            var territory = Territories[i];
            territory.SelectColor();
            var isNext = territory.m_MapImage.Color == territory.m_current;
            var isWon = territory.m_MapImage.Color == territory.m_unlock;
            var rim = isNext ? Next : isWon ? Won : Later;
            new SceneObject("Piece", model) { Layer = layer }.Add(new MeshRenderer
            {
                Mesh = Island.Build(i, rim, !isNext && !isWon),
                CastsShadow = isNext || isWon,
            });
            if ((isNext || isWon) && Island.BuildLights(i) is { } lights)
                new SceneObject("Lights", model) { Layer = layer }
                    .Add(new MeshRenderer { Mesh = lights, Material = Lit.Material, CastsShadow = false });
            if (i > 0 && (isNext || isWon))
                new SceneObject("Bridge", model) { Layer = layer }.Add(new MeshRenderer { Mesh = Island.BuildBridge(i - 1) });
        }
        frame = new SceneObject("Frame", model) { Layer = layer }.Add(new MeshRenderer { CastsShadow = false });
        player = new SceneObject("Player", model)
        {
            Layer = layer,
            LocalRotation = Rotations.FromEuler(0, 215, 0),
            LocalScale = new Vector3(0.345f),
        };
        player.Add<ParkedVehicle>();
        ShowChoice();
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
            // The low sun stands to the left and a little behind the viewer, so that the fronts of the houses are bright.
            camera.Lighting.SunDirection = new Vector3(1, -1, 0.3f);
            camera.Lighting.Sun = new Color(1.06f, 0.9f, 0.64f);
            camera.Lighting.Sky = new Color(0.35f, 0.43f, 0.57f);
        });
        var consumer = Picture.Object.Get<RenderTextureConsumer>()
            ?? Picture.Object.Add(new RenderTextureConsumer { Image = Picture });
        consumer.OffscreenCam = camera;
        consumer.UpdateSize();
    }

    /// <summary>
    /// Shows the frame around the chosen piece, the player's vehicle if the player may play that level, and the stars of the
    /// other pieces.
    /// </summary>
    public void ShowChoice()
    {
        var chosen = Array.IndexOf(Territories, UISelecteTerritory.s_lastSelect);
        if (model is null || chosen < 0)
            return;
        frame.Mesh = Island.BuildFrame(chosen, Chosen);
        player.Active = Territories[chosen].avaliableForPlayer;
        player.LocalPosition = Island.Parking(chosen);
        foreach (var territory in Territories)
            ShowStars(territory);
    }

    private static void ShowStars(UISelecteTerritory territory)
    {
        var reached = territory.LevelName.Length == 0 || !CampaignProgress.IsLevelUnlocked(territory.LevelName)
            ? [] : PlayerDataManager.Instance!.GetLevelData(territory.LevelName).objectivesAchieved;
        var plate = territory.Object.Find("Stars")!;
        // The chosen piece has no plate with stars: the vehicle stands in its place, and the panel shows the stars elsewhere.
        plate.Active = reached.Count > 0 && territory != UISelecteTerritory.s_lastSelect;
        foreach (var (i, star) in plate.GetAllInTree<Image>(includeInactive: true).Index())
        {
            star.Object.Active = i < reached.Count;
            star.Color = i < reached.Count && reached[i] ? Color.White : Unreached;
            star.Material = i < reached.Count && reached[i] ? null : ObjectiveUI.Grey;
        }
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
