using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels.Parts;

/// <summary>A carousel of vehicles: a large one in the middle, and smaller, darker ones beside it. It fills its parent.</summary>
internal static class VehicleStage
{
    /// <summary>The distance between two vehicles, as a share of the carousel's width.</summary>
    private const float Spacing = 0.352f;

    // The size of the neighbours' models relative to the one in the middle, and how many metres higher they stand in their
    // pictures.
    private const float NeighbourSize = 0.54f;
    private const float NeighbourRise = 0.45f;

    // How far below the middle of a vehicle's picture its wear stands, as a share of the picture's height.
    private const float WearDepth = 0.31f;

    private static readonly Template Cell = new("VehicleCell", static cell =>
        BuildCell(cell, new Vector2(600, 410), hasName: false));
    private static readonly Template SmallCell = new("SmallVehicleCell", static cell =>
        BuildCell(cell, new Vector2(440, 300), hasName: true));

    /// <summary>Adds the large carousel of the garage.</summary>
    public static SelectVehicleGlideScrollView AddGarageStage(this UiRect parent) => Add(parent, Cell, PreviewRigs.Turntable);

    /// <summary>Adds a large carousel whose vehicles stand on a meadow.</summary>
    public static SelectVehicleGlideScrollView AddLargeVehicleStage(this UiRect parent) => Add(parent, Cell, PreviewRigs.Meadow);

    /// <summary>Adds a smaller carousel with the vehicles' names below them.</summary>
    public static SelectVehicleGlideScrollView AddVehicleStage(this UiRect parent) => Add(parent, SmallCell, PreviewRigs.Meadow);

    /// <summary>
    /// Adds an area over the carousel that can have the focus. Left and right then turn to other vehicles. The submit key turns to
    /// the next one, so the ring is around the arrow that does the same. Around the vehicle, it would promise to choose that one.
    /// </summary>
    public static Widget AddTurningArea(this UiRect parent, SelectVehicleGlideScrollView vehicles)
    {
        var area = parent.Add("Choice").At(Align.Centre, 0, 0, 420, 300).Object.Add<Widget>();
        area.Navigation = new Navigation(NavigationMode.UpAndDown);
        area.Object.Add(new TurnsVehicles { m_vehicles = vehicles });
        area.RingBearer = vehicles.m_ArrowRigth!.Require<Widget>();
        return area;
    }

    private static SelectVehicleGlideScrollView Add(UiRect parent, Template cell, Template rig)
    {
        var ground = parent.AddImage("Vehicles");
        ground.Color = Color.Clear;
        var scroller = ground.Object.Add(new CarouselScroller { ItemWidth = 270 });
        var stage = ground.Object.Add(new SelectVehicleGlideScrollView
        {
            m_scrollPositionController = scroller,
            cellBase = cell,
            m_prefabTankPreview = rig,
            CellParent = ground.Rect.Add("Cells"),
            CellSpacing = Spacing,
            m_CelSize = 0,
            m_SceleCurve = Hill(NeighbourSize, 1),
            m_yCurve = Hill(NeighbourRise, 0),
            m_LightCurve = Hill(0, 1),
            // Only the wear of the vehicle in the middle is visible, because that vehicle covers a part of its neighbours.
            m_AlphaCurve = Hill(0, 1),
        });
        stage.m_ArrowLeft = AddArrow(ground.Rect, "Previous", Icons.Left, Align.Left, stage.PreviousScreen);
        stage.m_ArrowRigth = AddArrow(ground.Rect, "Next", Icons.Right, Align.Right, stage.NextScreen);
        return stage;
    }

    /// <summary>Returns a curve with one value in the middle, and another one at the neighbours and beyond.</summary>
    private static Curve Hill(float beside, float middle) =>
        new(new CurveKey(0.5f - Spacing, beside), new CurveKey(0.5f, middle), new CurveKey(0.5f + Spacing, beside));

    private static SceneObject AddArrow(UiRect stage, string name, string icon, Align side, Action turn)
    {
        var arrow = stage.AddMenuButton(name, "", Theme.Glass, icon);
        arrow.Rect.At(side, 0, 0, 48, 64);
        // Keys and gamepads have their own controls for the carousel.
        arrow.Navigation = new Navigation(NavigationMode.None);
        arrow.Clicked.Add(turn);
        arrow.Object.Add(new UIPadMode
        {
            m_withPad = arrow.Rect.AddBumperHint(side == Align.Right).Object,
            m_withoutPad = arrow.Object.Find("Icon")!,
        });
        return arrow.Object;
    }

    private static void BuildCell(SceneObject cell, Vector2 size, bool hasName)
    {
        var rect = cell.Add<UiRect>();
        rect.AnchorMin = rect.AnchorMax = new Vector2(0, 0.5f);
        rect.Pivot = new Vector2(0.5f);
        rect.Size = new Vector2(size.X * 0.45f, size.Y * 0.8f);
        cell.Add(new Image { Color = Color.Clear });
        cell.Add(new Button { Navigation = new Navigation(NavigationMode.None) });
        var picture = rect.AddImage("Vehicle");
        picture.TakesPointer = false;
        picture.Rect.At(Align.Centre, 0, 0, size.X, size.Y);
        // The ground below the vehicle may be as bright as the bar.
        var ground = rect.AddPanel("Wear", new PanelStyle(Color.Black.WithAlpha(0.6f), 7));
        ground.TakesPointer = false;
        ground.Rect.At(Align.Centre, 0, -size.Y * WearDepth, 158, 14);
        var wear = ground.Rect.AddWear("Durability");
        wear.Object.Require<UiRect>().Fill(new Edges(4, 4, 4, 4));
        var selection = cell.Add(new UITankSelection
        {
            m_RawImage = picture,
            m_DurabilityBar = ground.Object,
            m_DurabilitySlider = wear,
            m_canvasGroup = ground.Object.Add<UiGroup>(),
        });
        if (hasName)
            selection.m_tx_Tank = rect.AddLabel("Name", "", Theme.Title, Align.Centre);
        selection.m_tx_Tank?.Rect.At(Align.Bottom, 0, -62, size.X, 34);
    }
}
