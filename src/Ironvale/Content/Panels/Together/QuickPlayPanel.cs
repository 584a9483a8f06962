/*
 * Builds the quick match panel around one UIPlayNetworkNewGame, which is passed from method to
 * method and collects the controls. AddVehicles fills the stage, AddFacts the card, Fill adds the
 * buttons, and AddSearch adds what is shown during the search. The order matters: the garage
 * button's directions refer to the vehicle's slots and to the last button before it. The component
 * joins the panel at the end, when its references are set.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels.Together;

/// <summary>
/// The panel for a quick match: the vehicle on the left, the mode and the vehicle's values on the right, and the buttons below.
/// The behaviour is in <see cref="UIPlayNetworkNewGame"/>.
/// </summary>
internal static class QuickPlayPanel
{
    // No vehicle has more slots for equipment than this.
    private const int Slots = 6;

    private const float IconSize = 54;
    private const float IconGap = 6;
    /// <summary>
    /// The width of twelve icons with the eleven gaps between them: 60 * 12 - 6 = 714.
    /// </summary>
    private const float IconsWidth = (IconSize + IconGap) * 12 - IconGap;

    private static readonly TextLook Name = new(FontFace.Bold, 48, Theme.Text);
    private static readonly Material Grey = new("missing player") { Colour = new Color(0.5f, 0.56f, 0.7f) };

    private static readonly Template Player = new("WaitingPlayer", static icon =>
    {
        var rect = icon.Add<UiRect>();
        // The size and the least size are equal, so that the row of players cannot make an icon
        // smaller than 54 units.
        rect.Size = new Vector2(IconSize);
        rect.AtLeast(IconSize, IconSize);
        icon.Add(new Image { TakesPointer = false });
    });

    /// <summary>
    /// Runs after the field initializers and before the first use of the class, so the material is
    /// set up before AddSearch hands it on.
    /// </summary>
    static QuickPlayPanel() => Grey.Properties.Set("_EffectAmount", 1);

    public static void Fill(WindowsManager windows)
    {
        var panel = windows.m_PlayPanel1!;
        // The frame and the search display share this parent, so its UiGroup covers both, while
        // the group on the frame's body covers just the choices.
        var all = panel.Add("All");
        var frame = new MenuFrame(panel, Phrase.Of("MainPanel.bb_online"), Icons.Globe, all);
        var play = new UIPlayNetworkNewGame
        {
            m_CanvasGroup = all.Object.Add<UiGroup>(),
            m_choices = frame.Body.Object.Add<UiGroup>(),
            m_SelectVeichicleClip = GarageSounds.Turntable,
            m_Upgradem_Panel2 = windows.m_Upgrade_Panel2,
            m_MaskTexture = ItemCells.EmptySlot,
        };
        AddVehicles(frame.Stage, play);
        AddFacts(frame, play);
        play.m_bb_NewRoom = frame.AddMainAction("Start", Phrase.Of("MainPanel.bb_play"), Icons.Play);
        // The variable next holds the button that lies to the right of the garage button in the
        // navigation. It is the bots button, unless "More" is added below and replaces it.
        var next = play.m_bb_bots = frame.AddAction("Bots", Phrase.Of("PlayNetworkNewGame.Bots"), Icons.Gamepad);
        play.m_bb_Invite = frame.AddAction("Invite", Phrase.Of("QuickPlayPanel.bb_invite"), Icons.Users);
        // The panel for games with other players must already have content when this runs;
        // otherwise there is no "More" button, and the navigation goes to the bots button.
        if (windows.m_PlayNetworkPanel is { Object.Children.Count: > 0 } more)
        {
            next = frame.AddAction("More", Phrase.Of("QuickPlayPanel.bb_more"), Icons.Menu);
            next.Object.Add(new UIGoToPanel { m_ShowPanel = more });
        }
        frame.PutMessagesAtTop();
        play.m_bb_upgrade = frame.AddAction("Garage", Phrase.Of("MainPanel.bb_garage"), Icons.Wrench, PadControl.Action4);
        // Without explicit directions, keys and gamepads would skip the slots, which lie a little aside.
        play.m_bb_upgrade.Navigation = new Navigation(
            NavigationMode.Explicit, Up: play.m_bb_upgradeVehicle, Left: play.m_bb_upgradeVehicle, Right: next);
        // The start button's parent is the rectangle that holds the actions, so this line has to
        // follow AddMainAction.
        play.m_ButtonsRect = play.m_bb_NewRoom.Object.Parent!.Require<UiRect>();
        AddSearch(all, play);
        panel.Object.Add(play);
    }

    private static void AddVehicles(UiRect stage, UIPlayNetworkNewGame play)
    {
        // The lower edge leaves 70 units free for the row of slots, which is 68 high.
        var vehicles = stage.Add("Vehicles").Fill(new Edges(0, 10, 0, 70));
        play.m_HorizontalScrollSnap = vehicles.AddLargeVehicleStage();
        play.m_PanelVehicle = vehicles.AddTurningArea(play.m_HorizontalScrollSnap);
        play.m_tx_model = stage.AddLabel("Name", "", Name, Align.TopLeft);
        play.m_tx_model.Rect.At(Align.TopLeft, 0, -8, 400, 60);
        var slots = stage.AddRow("Upgrades", Theme.Gap, 6);
        slots.FitsWidth = true;
        slots.Rect.At(Align.Bottom, 0, 0, 200, 68);
        // This transparent image makes the button react to clicks between the slots, too.
        slots.Object.Add(new Image { Color = Color.Clear });
        // The button is on the row itself, so a click on any slot counts as a click on the whole
        // row. Fill uses it as the target for moving up or left from the garage button.
        play.m_bb_upgradeVehicle = slots.Object.Add<Button>();
        play.m_Slots = [.. Enumerable.Range(0, Slots).Select(_ => slots.Rect.AddSlot())];
    }

    private static void AddFacts(MenuFrame frame, UIPlayNetworkNewGame play)
    {
        var card = frame.AddCard();
        card.Padding = new Edges(0, 0, 0, 18);
        card.Spacing = 14;
        // The carousel gets at least 110 units of height and grows into what the facts below it
        // leave.
        play.m_UIViewGameMods = card.Rect.Add("ModeChoice").AtLeast(0, 110).Growing().AddModeCarousel();
        var facts = card.Rect.AddColumn("Facts", 14, new Edges(Theme.Margin, 0));
        play.m_UIDatasheet = facts.Rect.AddDatasheet(8);
        var wear = RepairRow.Add(facts.Rect);
        // RepairRow.Add returns the parts of the row but not its object, so that is found by name.
        // It must be called first, and the name must stay "Wear".
        play.m_wear = facts.Rect.Object.Find("Wear")!;
        play.m_tx_wear = wear.Condition;
        play.m_tx_RepairTime = wear.Time;
        play.m_bb_repair = wear.Repair;
    }

    /// <summary>
    /// Adds the text and the players' icons that are shown instead of the buttons while the game searches for a match.
    /// </summary>
    private static void AddSearch(UiRect content, UIPlayNetworkNewGame play)
    {
        // The height of 82 has room for the line of text, 26 at the top, and the icons, 54 at the
        // bottom, with 2 units between them.
        var search = content.Add("Search").At(Align.BottomRight, MenuFrame.Side, 26, IconsWidth, 82);
        play.m_startGameRect = search;
        play.m_tx_stateMatchmaker = search.AddLabel("State", "", Theme.Heading);
        play.m_tx_stateMatchmaker.Rect.At(Align.TopLeft, 0, 0, IconsWidth, 26);
        play.m_tx_stateMatchmaker.Object.Add(new textblink { m_repeat = -1, m_time = 1.6f });
        var players = search.AddRow("Players", IconGap);
        players.Stretches = false;
        players.Rect.At(Align.BottomLeft, 0, 0, IconsWidth, IconSize);
        play.m_GridPlayes = players.Rect;
        play.m_GreyMaterial = Grey;
        play.m_prefabUiNewGamePlayer = Player;
        // There is one picture for each team colour, in the order of TeamColours.All, so an index
        // means the same in both arrays.
        play.m_playerPictures = [.. TeamColours.All.Select(PaintPlayer)];
    }

    /// <summary>
    /// Paints a white figure on a rounded, coloured square. The picture has 108 pixels a side,
    /// twice the icon's 54 units, and the shapes use fractions of it: the head ends at 0.37 + 0.15
    /// = 0.52, just above the body, which begins at 0.56 and spans the middle from 0.24 to 0.76.
    /// </summary>
    private static Texture PaintPlayer(Color colour) => new($"player {colour.ToHex()}", 108, 108, painter => painter
        .Box(new Rect(0, 0, 1, 1), colour, 0.2f)
        .Disc(new Vector2(0.5f, 0.37f), 0.15f, Color.White)
        .Box(new Rect(0.24f, 0.56f, 0.52f, 0.24f), Color.White, 0.12f));
}
