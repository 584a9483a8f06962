/*
 * Builds the two kinds of row that LobbyPanel gives to the lobby's behaviour: one with controls
 * for this device's player, and one that just shows another member. Both builders call Begin,
 * which adds the ground and the member's colour and returns a UIRowLobbyUserEntry. The Add methods
 * then put widgets into the row and into the entry's fields, and the entry joins the row as the
 * last step. The vehicle takes the left of a row, and a strip of fixed width at the right holds
 * the texts and the state, so widths must be changed together.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Content.Sounds;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.UI.Menus;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels.Together;

/// <summary>The rows of a lobby's members. Each has the member's colour behind the vehicle.</summary>
internal static class LobbyRows
{
    /// <summary>
    /// The vehicle's area, the size of its cell and the place of the wear bar are all calculated
    /// from this height.
    /// </summary>
    private const float OwnHeight = 136;
    private const float OtherHeight = 76;

    // The width of everything except the vehicle, which gets the rest of the row.
    private const float FactsWidth = 470;

    // The width of the texts, such as the member's name, and their distance from the right edge of the row.
    private const float TextWidth = 254;
    /// <summary>
    /// This is 470 - 16 - 254 = 200. The texts start 16 inside the strip, and the 200 to their
    /// right hold the ready button, which needs 18 + 172 = 190.
    /// </summary>
    private const float TextRight = FactsWidth - 16 - TextWidth;

    private static readonly PanelStyle OtherGround =
        new(Color.FromRgb(0x1B2434).WithAlpha(0.9f), Color.FromRgb(0x131A27).WithAlpha(0.92f), Theme.Radius);

    private static readonly TextLook OwnName = new(FontFace.Bold, 24, Theme.Text);
    private static readonly TextLook Seconds = new(FontFace.Bold, 34, Theme.DarkText);

    // The vehicle extends above and below its row. Its picture is larger than the space, because it has empty margins.
    private const float Above = 0.36f;
    /// <summary>
    /// Both are shares of the row's height. A row of 136 gets about 49 above and 19 below, so the
    /// picture is 204 high; a row of 76 gets about 27 and 11.
    /// </summary>
    private const float Below = 0.14f;

    private static readonly Template VehicleCell = new("LobbyVehicleCell", BuildVehicle);

    /// <summary>The row of this device's player.</summary>
    public static readonly Template Own = new("OwnLobbyRow", BuildOwn);

    public static readonly Template Other = new("LobbyRow", BuildOther);

    /// <summary>
    /// The order of the calls matters: what is added later is drawn over what came before, so the
    /// colour from Begin stays behind the vehicle and the texts.
    /// </summary>
    private static void BuildOwn(SceneObject row)
    {
        var entry = Begin(row, OwnHeight, Theme.ChosenCard with { Radius = Theme.Radius });
        var rect = row.Require<UiRect>();
        AddVehicles(rect, entry);
        AddName(rect, entry);
        var choice = rect.AddRow("Choice", 6);
        choice.Rect.At(Align.BottomRight, TextRight, 18, TextWidth, 44);
        entry.m_previousVehicle = AddArrow(choice.Rect, "PreviousVehicle", Icons.Left);
        entry.m_vehicleName = choice.Rect.AddLabel("Vehicle", "", Theme.Strong with { Size = 18 }, Align.Centre);
        // The name gets what the three buttons leave: 254 - 3 × 42 - 3 × 6 = 110, as long as they
        // keep their least width.
        entry.m_vehicleName.Rect.Growing();
        entry.m_nextVehicle = AddArrow(choice.Rect, "NextVehicle", Icons.Right);
        entry.m_bbColor = AddArrow(choice.Rect, "Colour", Icons.Brush);
        // Begin has put the background and the edge in this list. The brush icon joins them, so it
        // takes the member's colour too, and the button must exist before this line.
        entry.m_imgColor = [.. entry.m_imgColor, entry.m_bbColor.Object.Find("Icon")!.Require<Graphic>()];
        AddReady(rect, entry);
        AddState(rect, entry);
        row.Add(entry);
    }

    /// <summary>Adds the player's vehicles, of which one is visible at a time.</summary>
    private static void AddVehicles(UiRect row, UIRowLobbyUserEntry entry)
    {
        var window = row.AddImage("Vehicles");
        // The image can't be seen but still takes the pointer, which the pictures in the cells
        // don't.
        window.Color = Color.Clear;
        window.Rect.Fill(VehicleArea(OwnHeight));
        // The window is already extended above and below the row, so clipping doesn't cut off the
        // part of the vehicle that sticks out there.
        window.Rect.Clips = true;
        // The item width of 280 must match the width that BuildVehicle gives a cell.
        entry.m_HorizontalScrollSnap = window.Object.Add(new SelectVehicleGlideScrollView
        {
            m_scrollPositionController = window.Object.Add(new CarouselScroller { ItemWidth = 280 }),
            cellBase = VehicleCell,
            m_prefabTankPreview = PreviewRigs.Parked,
            m_autoResizeCamera = true,
            m_showDurability = true,
            m_CelSize = 0,
            CellParent = window.Rect.Add("Cells"),
            CellSpacing = 1,
        });
    }

    private static void BuildVehicle(SceneObject cell)
    {
        var rect = cell.Add<UiRect>();
        // Both anchors are the same point, at the middle of the left edge, so the size below is
        // absolute and doesn't depend on the parent.
        rect.AnchorMin = rect.AnchorMax = new Vector2(0, 0.5f);
        // The height is 136 × 1.5 = 204, the same as that of the window around the cells.
        rect.Size = new Vector2(280, OwnHeight * (1 + Above + Below));
        cell.Add(new Image { Color = Color.Clear });
        // Without navigation the focus can't move from the ready button to a vehicle.
        cell.Add(new Button { Navigation = new Navigation(NavigationMode.None) });
        var picture = rect.AddImage("Vehicle");
        picture.KeepsAspect = true;
        picture.TakesPointer = false;
        picture.Rect.Fill();
        var wear = rect.AddWear("Durability");
        // The cell reaches about 19 below the row, so an offset of about 27 puts the bar 8 above
        // the row's lower edge.
        wear.Object.Require<UiRect>().At(Align.Bottom, 0, OwnHeight * Below + 8, 150, 6);
        cell.Add(new UITankSelection { m_RawImage = picture, m_DurabilityBar = wear.Object, m_DurabilitySlider = wear });
    }

    /// <summary>
    /// Negative edges extend the area beyond the row. For a height of 136 they are 0, -49, 460 and
    /// -19, rounded. The vehicle may reach 10 into the strip at the right, which leaves 6 before
    /// the texts.
    /// </summary>
    private static Edges VehicleArea(float height) => new(0, -height * Above, FactsWidth - 10, -height * Below);

    /// <summary>Adds the player's name, which can be edited.</summary>
    private static void AddName(UiRect row, UIRowLobbyUserEntry entry)
    {
        var field = entry.m_nameField = row.AddInput("Name");
        field.Rect.At(Align.TopRight, TextRight, 14, TextWidth, 46);
        field.MaxLength = 16;
        // The input creates its own label, so the look is copied to it part by part. As m_inName
        // is set in both kinds of row, code that shows a name needs no distinction.
        var name = entry.m_inName = field.Label!;
        (name.Face, name.Size, name.Color) = (OwnName.Face, OwnName.Size, OwnName.Colour);
        field.Caret!.Size = new Vector2(2, OwnName.Size);
        var pen = field.Rect.AddIcon("Pen", Icons.Pen, 14, Theme.FaintText);
        pen.Rect.At(Align.Right, 12, 0, 16, 20);
        // A click on the pen must reach the field behind it.
        pen.TakesPointer = false;
    }

    /// <summary>
    /// This row has no scroller, input, arrows or toggle, and their fields in the entry stay unset.
    /// Code that handles both kinds of row must allow for that.
    /// </summary>
    private static void BuildOther(SceneObject row)
    {
        var entry = Begin(row, OtherHeight, OtherGround);
        var rect = row.Require<UiRect>();
        var vehicle = entry.m_vehicle = rect.AddImage("Picture");
        vehicle.KeepsAspect = true;
        vehicle.TakesPointer = false;
        vehicle.Rect.Fill(VehicleArea(OtherHeight));
        entry.m_inName = rect.AddLabel("Name", "", Theme.Heading with { Size = 22 });
        entry.m_inName.Truncate = true;
        entry.m_inName.Rect.At(Align.TopRight, TextRight, 12, TextWidth, 28);
        entry.m_vehicleName = rect.AddLabel("Vehicle", "", Theme.Body);
        // In a row of 76 the name covers 12 to 40 from the top and the vehicle 42 to 64, so a
        // larger font needs a higher row.
        entry.m_vehicleName.Rect.At(Align.BottomRight, TextRight, 12, TextWidth, 22);
        AddState(rect, entry);
        var choosing = AddMark(rect, "Choosing", "LobbyPanel.choosing", Icons.Gear, Theme.FaintText);
        entry.m_ObjWaintJoin = choosing;
        // The label is found by the name that AddMark gives it, so the two must be renamed
        // together. The entry keeps it to be able to change the text.
        entry.m_whatKeepsHim = choosing.Find("Text")!.Require<Label>();
        row.Add(entry);
    }

    /// <summary>Adds the background, which has the member's colour where the vehicle will be.</summary>
    private static UIRowLobbyUserEntry Begin(SceneObject row, float height, PanelStyle ground)
    {
        var rect = row.Add<UiRect>();
        rect.Size = new Vector2(400, height);
        rect.AtLeast(0, height);
        row.Add(new Panel { Style = ground });
        var colour = rect.AddImage("Colour");
        colour.Radius = Theme.Radius;
        // The colour ends where the strip begins: in a row 1000 wide it covers the left 530.
        colour.Rect.Fill(new Edges(0, 0, FactsWidth, 0));
        colour.Color = Color.White.WithAlpha(0.32f);
        var edge = rect.AddImage("Edge");
        edge.Radius = 5;
        edge.Rect.At(Align.BottomLeft, 0, 0, 10, height);
        colour.TakesPointer = edge.TakesPointer = false;
        return new UIRowLobbyUserEntry
        {
            m_imgColor = [colour, edge],
            m_PrefabTankPreview = PreviewRigs.Parked,
            m_JoinClip = GarageSounds.Fitted,
        };
    }

    /// <summary>
    /// Focus never lands on these buttons. They are for the pointer, while a gamepad changes the
    /// vehicle and colour from the ready button.
    /// </summary>
    private static Button AddArrow(UiRect row, string name, string icon)
    {
        var arrow = row.AddMenuButton(name, "", Theme.Glass, icon);
        arrow.Rect.AtLeast(42, 44);
        arrow.Navigation = new Navigation(NavigationMode.None);
        return arrow;
    }

    /// <summary>
    /// Adds the button with which the player reports being ready, and the seconds until the player counts as ready anyway.
    /// </summary>
    private static void AddReady(UiRect row, UIRowLobbyUserEntry entry)
    {
        var ground = row.AddPanel("Ready", Theme.AccentButton);
        ground.Rect.At(Align.Right, 18, 0, 172, 100);
        // The toggle sits on the panel itself, so the whole area of 172 by 100 reacts, including
        // the text, the seconds and the bar.
        var join = entry.m_bbJoin = ground.Object.Add<Toggle>();
        join.TargetGraphic = ground;
        // The lobby's panel sets only the neighbour below. Left, right and up keep the focus on this button, because they change
        // the player's vehicle and colour.
        join.Navigation = new Navigation(NavigationMode.Explicit);
        ground.Rect.AddLabel("Text", Phrase.Of("PlayNetworkLobbyPlayersPanel.row.bb_ready"), Theme.Title with
        {
            Size = 22,
            Colour = Theme.DarkText,
        })
            .Rect.At(Align.Left, 16, 6, 96, 40);
        entry.m_txTimeAutoJoin = ground.Rect.AddLabel("Seconds", "", Seconds, Align.Centre);
        // The seconds start at 172 - 12 - 48 = 112, exactly where the text's box ends (16 + 96).
        // Widening either makes them overlap.
        entry.m_txTimeAutoJoin.Rect.At(Align.Right, 12, 6, 48, 50);
        var time = entry.m_timeBar = ground.Rect.AddBar("Time", value: 1);
        time.Object.Require<UiRect>().At(Align.Bottom, 0, 12, 140, 6);
        time.Fill!.Object.Require<Panel>().Style = new PanelStyle(Theme.DarkText, 3);
    }

    private static void AddState(UiRect row, UIRowLobbyUserEntry entry) => entry.m_ObjReadyOtherPlayer =
        AddMark(row, "IsReady", "PlayNetworkLobbyPlayersPanel.row.bb_ready", Icons.Check, Theme.Good);

    /// <summary>
    /// The mark is held at the right and fits its text, so a longer translation grows to the left.
    /// The whole object is returned, so that text and icon can be shown or hidden together.
    /// </summary>
    private static SceneObject AddMark(UiRect row, string name, string text, string icon, Color colour)
    {
        var mark = row.AddRow(name, 12);
        mark.FitsWidth = true;
        mark.Rect.At(Align.Right, 26, 0, 150, 30);
        mark.Rect.AddLabel("Text", Phrase.Of(text), Theme.Heading with { Colour = colour }, Align.Right);
        mark.Rect.AddIcon("Icon", icon, 20, colour);
        return mark.Object;
    }
}
