/*
 * Build makes the whole display and stores its parts in one HUDPanel, which works with them during
 * the match. Parts added later are drawn over earlier ones, so the order of the calls in Build
 * decides what each cover hides. Most helpers fill fields of HUDPanel, and some also return the
 * rectangle of their part, which Build then marks with TakesPlace. Row is not placed here but
 * handed over as a template for the lines of the leaderboard. LoadingPanel supplies the picture on
 * the loading cover and the text about the goal.
 */
using Ironvale.Content.Panels.Campaign;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Content.Panels;

/// <summary>
/// The display during a match: the player's own values on the left with the leaderboard below them, the objectives of a level in
/// the middle, and the pause button on the right. The behaviour is in <see cref="HUDPanel"/>.
/// </summary>
internal static class MatchDisplay
{
    // A half-transparent cover, through which the battlefield stays visible.
    private static readonly PanelStyle Dusk = new(
        Color.FromRgb(0x1C2A46).WithAlpha(0.62f), Color.FromRgb(0x0A0F1C).WithAlpha(0.84f));

    /// <summary>
    /// Has no transparency of its own, unlike Dusk. How much it hides depends on the Alpha of its
    /// group, which Build sets to 0.
    /// </summary>
    private static readonly PanelStyle Curtain = new(Color.FromRgb(0x1A2236), Color.FromRgb(0x0C111D));

    /// <summary>
    /// The distance of the outer parts from the sides of the screen.
    /// </summary>
    private const float Edge = 20;

    /// <summary>The distance of the topmost parts from the upper edge.</summary>
    internal const float Top = 8;

    /// <summary>The height of a part with one line.</summary>
    internal const float LineHeight = 30;

    // The size of a row of the leaderboard. The rows are no larger than their text needs, because the fight goes on behind them.
    private const float RowWidth = 280;
    private const float RowHeight = 28;
    private const float RowGap = 4;

    /// <summary>A red glow at the edges of the screen. The middle is transparent.</summary>
    private static readonly Texture RedEdges = new("red edges", 160, 90, static painter => painter.Fill(static at =>
    {
        // Turns a position from 0 to 1 into the distance from the middle on each axis: 0 in the
        // middle, 1 at an edge.
        var away = Vector2.Abs(at - new Vector2(0.5f)) * 2;
        // The sixth powers make the lines of equal strength rounded rectangles that follow the
        // screen, where squares would give an ellipse. The value is 1 in the middle of a side and
        // about 1.12 in a corner.
        var edge = MathF.Pow(MathF.Pow(away.X, 6) + MathF.Pow(away.Y, 6), 1 / 6f);
        // Up to 0.78 the picture is fully transparent. In the middle of a side, (1 - 0.78) / 0.32
        // is about 0.69, which gives an alpha near 0.41. In a corner the fraction exceeds 1, is
        // clamped, and gives the full 0.8.
        return Color.FromRgb(0xE5281E).WithAlpha(MathF.Pow(Math.Clamp((edge - 0.78f) / 0.32f, 0, 1), 1.8f) * 0.8f);
    }));

    /// <summary>A row of the leaderboard.</summary>
    public static readonly Template Row = new("LeaderboardRow", static row =>
    {
        // Comes first, because the parts below are added through this UiRect.
        row.Add<UiRect>().Size = new Vector2(RowWidth, RowHeight);
        row.Add(new Panel
        {
            Style = new PanelStyle(Color.FromRgb(0x10182A).WithAlpha(0.8f), Theme.SmallRadius),
            TakesPointer = false,
        });
        // Added between the plate and the text, so that it brightens the row without covering the
        // name. HUDPanel owns both the name and the alpha of this light, so change them there.
        var light = row.Require<UiRect>().AddPanel(HUDPanel.k_light, new PanelStyle(Color.FromRgb(0x4C6490), Theme.SmallRadius));
        light.Color = Color.White.WithAlpha(HUDPanel.k_blinkAlpha);
        light.TakesPointer = false;
        var text = row.Require<UiRect>().AddLabel("Text", "", Theme.Strong);
        // Players choose their names themselves, so tags for colour and size in them are shown as plain text.
        text.Truncate = true;
        text.Tags = false;
        text.Rect.Fill(new Edges(14, 0));
        // Keeps the text readable while the row is transparent.
        text.AddEdge();
        row.Add<InGameNotification>().m_NotificationText = text;
    });

    /// <summary>
    /// Creates the parts from back to front. Moving a call changes what is drawn over what, and
    /// some later steps read fields that earlier ones set.
    /// </summary>
    public static UiRect Build(UiRect canvas)
    {
        var panel = canvas.AddScreen("Hud", PanelTraits.HidesBackground | PanelTraits.HidesTopBar | PanelTraits.BackPauses);
        // The display takes no focus, because keys and gamepads control the tank, also after a click on the pause button.
        panel.Object.Add<UiGroup>().TakesFocus = false;
        var pointers = panel.Add("Pointers");
        // Added before the buttons, whose clicks call methods of this object.
        var hud = panel.Object.Add<HUDPanel>();
        pointers.Object.Add(new UIInfoGame
        {
            m_CanvasObject = pointers,
            m_PrefabOffScreendIndicator = Pointer.ToTank,
            m_PrefabGoalIndicator = Pointer.ToGoal,
        });
        // Lies behind the plates, so the red glow doesn't cover the values on them.
        AddMoments(panel);
        // Comes before the round cover and is therefore darkened by it. The player's line and the
        // leaderboard are added after the cover and stay bright.
        var weapon = AddWeapon(panel, hud);
        // The results are drawn over this cover.
        hud.m_EndRoundScreen = AddCover(panel, "RoundCover", Dusk);
        AddEvening(panel, hud);
        var player = AddPlayer(panel, hud);
        AddLeaderboard(panel, hud);
        var left = AddTanksLeft(panel);
        var mission = panel.AddMission(player);
        AddMessage(panel, hud);
        // Added after the message and the results, so it can hide both. The loading cover follows
        // and lies over the curtain.
        hud.m_Curtain = AddCover(panel, "Curtain", Curtain);
        hud.m_Curtain.Alpha = 0;
        hud.m_FadingScreen = AddCover(panel, "LoadingCover", Theme.Backdrop);
        var loading = hud.m_FadingScreen.Object.Require<UiRect>();
        // The picture gets a group of its own, so that its transparency can change separately from
        // that of the cover.
        var picture = loading.Add("Picture");
        LoadingPanel.AddPicture(picture);
        hud.m_LoadingPicture = picture.Object.Add<UiGroup>();
        hud.m_Controls = loading.AddControls().Object;
        // Added after the loading cover, so that the goal can be read in front of it.
        hud.m_Goal = panel.AddMatchGoal();
        var pause = AddCorner(panel, hud);
        // Has to follow the helpers above, because AddLeaderboard sets m_PanelScore and AddCorner
        // sets m_FPS and m_RTT.
        foreach (var part in (ReadOnlySpan<UiRect>)
            [player, weapon, pause, mission, hud.m_PanelScore, left, hud.m_FPS.Require<UiRect>(), hud.m_RTT.Require<UiRect>()])
            part.Object.Add<TakesPlace>();
        hud.m_SoundOnScoreUP = InterfaceSounds.LeadTaken;
        hud.m_SoundOnScoreDown = InterfaceSounds.LeadLost;
        return panel;
    }

    /// <summary>Adds the view of the player's tank that lies behind the results of a match.</summary>
    private static void AddEvening(UiRect panel, HUDPanel hud)
    {
        var evening = panel.Add("Evening");
        // Holds both the dusk and the party, so neither is visible until this parent is switched
        // on.
        evening.Object.Active = false;
        var dusk = evening.AddImage("Dusk", ResultPictures.Dusk);
        dusk.TakesPointer = false;
        hud.m_Party = evening.AddParty(ResultTable.Width + Theme.Margin);
    }

    private static void AddMoments(UiRect panel)
    {
        var edges = panel.AddImage("Pain", RedEdges);
        // White leaves the colours of the picture as they are, and the alpha of 0 hides it until
        // OwnMoments, which gets the image below, raises it.
        edges.Color = Color.White.WithAlpha(0);
        edges.TakesPointer = false;
        panel.Object.Add(new OwnMoments
        {
            m_Edges = edges,
            m_Way = MomentSigns.Way,
            m_KillerPlate = MomentSigns.KillerPlate,
            m_HitSide = MomentSigns.HitSide,
            m_ReturnRing = MomentSigns.ReturnRing,
            m_Advice = MomentSigns.Advice,
            m_HeartClip = MomentSounds.Heart,
            m_DeathClip = MomentSounds.Death,
            m_ReturnClip = MomentSounds.Return,
        });
    }

    private static UiRect AddPlayer(UiRect panel, HUDPanel hud)
    {
        // One line, because the fight goes on behind it.
        var plate = panel.AddRow("Player", 14, new Edges(12, 2));
        // The line grows and shrinks with its contents, so the 200 below is only the width at the
        // start.
        plate.FitsWidth = true;
        plate.Stretches = false;
        plate.Rect.At(Align.TopLeft, Edge, Top, 200, LineHeight);
        plate.Object.Add(new Panel { Style = Theme.Glass, TakesPointer = false });
        plate.Object.Add<UiGroup>();
        plate.Object.Add(new FadesOverTank { m_WaitsForOpening = true });
        hud.m_im_patent = plate.Rect.AddImage("Rank");
        hud.m_im_patent.KeepsAspect = true;
        hud.m_im_patent.TakesPointer = false;
        hud.m_im_patent.Rect.AtLeast(26, 26);
        hud.m_tx_Score = AddNumber(plate.Rect, "Score", Icons.Star);
        hud.m_tx_Medal = AddNumber(plate.Rect, "Coins", Icons.Coins);
        hud.m_im_Lives = plate.Rect.AddIcon("Lives", Icons.Heart, 18, Theme.Bad);
        hud.m_tx_Lives = plate.Rect.AddLabel("Life count", "", Theme.Heading);
        // Lives are hidden until they are needed. The loop below includes inactive labels, so that
        // the hidden count gets its dark edge too. It has to stay after the last label that is
        // added.
        hud.m_im_Lives.Object.Active = hud.m_tx_Lives.Object.Active = false;
        // Keeps the texts readable while the plate is transparent.
        foreach (var text in plate.Object.GetAllInTree<Label>(includeInactive: true))
            text.AddEdge();
        return plate.Rect;
    }

    /// <summary>
    /// Returns only the label for the number. The icon beside it doesn't change.
    /// </summary>
    private static Label AddNumber(UiRect line, string name, string icon)
    {
        var row = line.AddRow(name, 6);
        row.Rect.AddIcon("Icon", icon, 14, Theme.Accent);
        return row.Rect.AddLabel("Number", "", Theme.Strong);
    }

    private static void AddLeaderboard(UiRect panel, HUDPanel hud)
    {
        // Starts at 8 + 30 + 4 = 42, just below the player's line. The height of 28 * 2 + 4 = 60
        // is that of two rows with one gap.
        hud.m_PanelScore = panel.Add("Leaderboard")
            .At(Align.TopLeft, Edge, Top + LineHeight + RowGap, RowWidth, RowHeight * 2 + RowGap);
        hud.m_PanelScore.AddColumn("Places", RowGap);
        hud.m_PanelScore.Object.Add<UiGroup>();
        hud.m_PanelScore.Object.Add(new FadesOverTank { m_OverEnemies = 0.25f });
        // Hidden at first. The rows are made later from the template below.
        hud.m_PanelScore.Object.Active = false;
        hud.m_notificationPrefab = Row;
    }

    private static UiRect AddTanksLeft(UiRect panel)
    {
        var plate = panel.AddRow("TanksLeft", 0, new Edges(12, 3));
        plate.FitsWidth = true;
        plate.Rect.At(Align.Top, 0, Top, 100, 26);
        // The radius is half the height of 26, which makes the ends of the plate round.
        plate.Object.Add(new Panel { Style = Theme.Glass with { Radius = 13, ShadowSize = 0 }, TakesPointer = false });
        var text = plate.Rect.AddLabel("Text", "", Theme.Strong);
        // Sits on the panel instead of the plate, so that switching off the plate doesn't switch
        // off the behaviour that would show it again.
        panel.Object.Add(new UITanksLeft { m_Plate = plate.Rect, m_Text = text });
        return plate.Rect;
    }

    private static UiRect AddWeapon(UiRect panel, HUDPanel hud)
    {
        // On touch screens, the buttons for touch take the room at the bottom.
        var plate = panel.Add("Weapon");
        plate.Object.Add<UiGroup>();
        plate.Object.Add(new FadesOverTank { m_WaitsForOpening = true });
        plate.At(KvSystemInfo.IsTouchSuported() ? Align.Right : Align.BottomRight, Edge, Edge, 84, 84);
        hud.m_im_SecondaryWeapon = plate.AddImage("Icon");
        hud.m_im_SecondaryWeapon.KeepsAspect = true;
        // The picture is itself the button, so a click or touch on the weapon uses it. Without
        // navigation it can't be reached by moving the focus.
        var button = hud.m_im_SecondaryWeapon.Object.Add<Button>();
        button.Navigation = new Navigation(NavigationMode.None);
        button.Clicked.Add(hud.PlaceEquipment);
        // The key is shown only where there is no touch screen.
        if (!KvSystemInfo.IsTouchSuported())
            hud.m_im_SecondaryWeapon.Rect.AddKeyCap("B");
        hud.m_im_NextWeapon = plate.AddImage("Next");
        hud.m_im_NextWeapon.KeepsAspect = true;
        // Lies to the left of the plate: from -56 to -10, which leaves a gap of 10 before the
        // weapon.
        hud.m_im_NextWeapon.Rect.At(Align.BottomLeft, -56, 0, 46, 46);
        var next = hud.m_im_NextWeapon.Object.Add<Button>();
        next.Navigation = new Navigation(NavigationMode.None);
        next.Clicked.Add(hud.SelectNextEquipment);
        if (!KvSystemInfo.IsTouchSuported())
            hud.m_im_NextWeapon.Rect.AddKeyCap("2");
        hud.m_im_NextWeapon.Object.Active = false;
        hud.m_tx_Mines = plate.AddLabel("Count", "", Theme.Title, Align.BottomRight);
        hud.m_tx_Mines.AddEdge();
        // Switches off both the picture and the count. The picture carries the button, so there is
        // nothing to press in the meantime.
        hud.m_im_SecondaryWeapon.Object.Active = hud.m_tx_Mines.Object.Active = false;
        return plate;
    }

    private static void AddMessage(UiRect panel, HUDPanel hud)
    {
        hud.m_MessageText = panel.AddLabel("Message", "", new TextLook(FontFace.Bold, 32, Theme.Text), Align.Top);
        hud.m_MessageText.Wrap = true;
        hud.m_MessageText.AddEdge();
        hud.m_Results = panel.AddResults();
        // Runs after the message and the results are stored. The curtain, the loading cover, the
        // goal and the pause button aren't set yet at this point, so Arrange can't rely on them in
        // this call.
        hud.Arrange(isEvening: false);
    }

    private static UiRect AddCorner(UiRect panel, HUDPanel hud)
    {
        var pause = panel.AddMenuButton("Pause", "", Theme.Glass, Icons.Pause);
        pause.Rect.At(Align.TopRight, Edge, Edge, 48, 48);
        pause.Navigation = new Navigation(NavigationMode.None);
        pause.Clicked.Add(hud.OnClickPause);
        hud.m_Pause = pause.Rect;
        // The two readings lie below each other: the first from 20 to 42, the second from 46,
        // which leaves a gap of 4.
        hud.m_FPS = AddReading<HUDFPS>(panel, "FrameRate", Edge);
        hud.m_RTT = AddReading<HUDRTT>(panel, "RoundTrip", Edge + 26);
        return pause.Rect;
    }

    /// <summary>
    /// The component T goes onto the label, but the plate is returned, so that whoever hides the
    /// reading hides its background too.
    /// </summary>
    private static SceneObject AddReading<T>(UiRect panel, string name, float down) where T : Component, new()
    {
        var plate = panel.AddRow(name, 0, new Edges(8, 2));
        plate.FitsWidth = true;
        // The pause button reaches 20 + 48 = 68 from the right, so 78 leaves a gap of 10. With the
        // pivot at the right, a longer text widens the plate to the left, away from the button.
        plate.Rect.At(Align.TopRight, 78, down, 60, 22).Pivot = Vector2.One;
        plate.Object.Add(new Panel { Style = Theme.Glass with { Radius = 6, ShadowSize = 0 }, TakesPointer = false });
        plate.Rect.AddLabel("Value", "", Theme.Note with { Colour = Theme.Text }).Object.Add<T>();
        return plate.Object;
    }

    /// <summary>
    /// Makes a cover that lets clicks through and is switched off at first. To show it, the object
    /// of the returned group has to be active and its Alpha above 0.
    /// </summary>
    private static UiGroup AddCover(UiRect panel, string name, PanelStyle style)
    {
        var cover = panel.AddPanel(name, style);
        cover.TakesPointer = false;
        var group = cover.Object.Add<UiGroup>();
        group.Object.Active = false;
        return group;
    }
}
