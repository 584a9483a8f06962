/*
 * Fill builds the main menu inside windows.m_MainPanel and stores the parts that change later in
 * the fields of one UIMainPanel. The small helpers each add one part and, where someone needs it,
 * return its button or label. Buttons that lead to another panel go through AddWay, which looks at
 * that panel at the moment of the call, so the other panels have to be filled before Fill runs.
 * AddPlay and AddGarage are also called by MenuLessons, which makes twins of these two buttons, so
 * what they set up has to work outside this panel too.
 */
using Ironvale.Content.Panels.Options;
using Ironvale.Content.Panels.Parts;
using Ironvale.Content.Panels.Rewards;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels;

/// <summary>
/// The main menu: the game's name and the ways to play, beside a view of a camp. The player's name is at the top left; gifts,
/// videos, news and options are at the top right. The buttons for online games, friends, the campaign and the garage exist only
/// if their panels do. The behaviour is in <see cref="UIMainPanel"/>.
/// </summary>
internal static class MainPanel
{
    /// <summary>
    /// The least width of the rows and wide buttons in the menu column. The camp area starts where
    /// this width ends, so a larger value also moves the short messages to the right.
    /// </summary>
    private const float Width = 372;

    /// <summary>
    /// The same face, size and colour as the name that LoadingPanel.AddPicture draws.
    /// </summary>
    private static readonly TextLook logo = new(FontFace.Bold, 84, Theme.Text);
    private static readonly PanelStyle playStyle = Theme.AccentButton with { Radius = Theme.LargeRadius };

    /// <summary>
    /// Needs windows.m_MainPanel to exist already. Adding UIMainPanel first lets the helpers below
    /// attach its methods to clicks.
    /// </summary>
    public static void Fill(WindowsManager windows)
    {
        var panel = windows.m_MainPanel!;
        var main = panel.Object.Add<UIMainPanel>();
        // A battle may end while the player still fires.
        panel.Object.Add(new UIStrayPresses { m_Buttons = panel.Object.Add<UiGroup>() });
        var column = panel.AddColumn("Menu", 12);
        column.Align = Align.Left;
        column.Stretches = false;
        column.Rect.At(Align.Left, MenuFrame.Side, 22, 560, 520);
        column.Object.Add(new Entrance { From = new Vector2(-30, 0) });
        // Short messages lie below the player's vehicle.
        panel.Add("Camp").Fill(new Edges(MenuFrame.Side + Width, 0, 0, 0)).Object.Add<ToastPlace>();
        AddLogo(column.Rect);
        var play = main.m_bb_play = AddPlay(column.Rect, main);
        main.m_bb_mode = column.Rect.AddMenuButton("Mode", " ", Theme.Glass, Icons.Repeat);
        main.m_bb_mode.Rect.AtLeast(Width, 44);
        main.m_bb_mode.Clicked.Add(main.ChangeMode);
        // Hidden from the start. Nothing in this class shows it again, so that is left to the
        // behaviour.
        main.m_bb_mode.Object.Active = false;

        var together = AddPair(column.Rect, "Together");
        AddWay(together, "Online", "MainPanel.bb_online", Icons.Globe, windows.m_PlayPanel1);
        // Without a filled friends panel AddWay gives null, and the two components and their click
        // handlers are left out together with the button.
        if (AddWay(together, "Friends", "MainPanel.bb_friends", Icons.Users, windows.m_PlayNetworkNewRoomPanel) is { } friends)
        {
            // All players press the same button. The first one hosts a game, which the others join. At first, the panel suggests
            // the local network for it.
            var host = friends.Object.Add<UISetGameHostOnly>();
            var game = friends.Object.Add<UIPlayNetworkMsgPlay>();
            friends.Clicked.Add(() => host.SetGameHostOnly(false));
            friends.Clicked.Add(() => game.SetGameNetworkType(false));
        }
        var alone = AddPair(column.Rect, "Alone");
        AddWay(alone, "Campaign", "MainPanel.bb_campaign", Icons.Map, windows.m_PlaySinglePanel);
        // The result is null if the garage panel is missing or empty. MenuLessons reads the Rect
        // of this field, so the lessons need a filled garage.
        main.m_bb_garage = AddGarage(alone, windows)!;
        // One button is enough to keep a pair. If both the online and the friends panel are empty,
        // "Together" has 0 children and is switched off, so no empty row stays in the column.
        foreach (var pair in (UiRect[])[together, alone])
            pair.Object.Active = pair.Object.Children.Count > 0;
        var training = column.Rect.AddMenuButton("Training", Phrase.Of("MainPanel.bb_training"), Theme.SteelButton, Icons.Flag);
        training.Rect.AtLeast(Width, 52);
        training.Clicked.Add(main.startTutorial);

        main.m_textUser = AddUser(panel, windows);
        AddCorner(panel, windows, main);
        panel.FocusesFirst(play);
    }

    /// <summary>
    /// Takes the behaviour as an argument and attaches main.Play itself, so that the twin in the
    /// lessons starts a game just like the button in the menu.
    /// </summary>
    public static Button AddPlay(UiRect column, UIMainPanel main)
    {
        var play = column.AddMenuButton("Play", Phrase.Of("MainPanel.bb_play"), playStyle, Icons.Play);
        play.Rect.AtLeast(Width, 76);
        // The icon is a Label as well, found by its name "Icon". It keeps the regular face, while
        // the caption becomes bold.
        foreach (var label in play.Object.GetAllInTree<Label>(includeInactive: true))
        {
            label.Size = 28;
            label.Face = label.Name == "Icon" ? FontFace.Regular : FontFace.Bold;
            label.Color = Theme.DarkText;
        }
        play.Clicked.Add(main.Play);
        return play;
    }

    /// <summary>
    /// Gives null under the same condition as AddWay. Action4 is the gamepad shortcut.
    /// </summary>
    public static Button? AddGarage(UiRect pair, WindowsManager windows) =>
        AddWay(pair, "Garage", "MainPanel.bb_garage", Icons.Wrench, windows.m_UpgradePanel, PadControl.Action4);

    private static UiRect AddPair(UiRect column, string name)
    {
        var pair = column.AddRow(name, 12);
        pair.Rect.AtLeast(Width, 60);
        return pair.Rect;
    }

    /// <summary>
    /// Makes a button that shows the given panel, or returns null so that callers can leave out
    /// whatever belongs to it.
    /// </summary>
    private static Button? AddWay(
        UiRect pair, string name, string text, string icon, UiRect? panel, PadControl shortcut = PadControl.None)
    {
        // The pattern fails for null as well as for a panel with 0 children, so a panel that
        // exists but was never filled gets no button either.
        if (panel is not { Object.Children.Count: > 0 })
            return null;
        var button = pair.AddMenuButton(name, Phrase.Of(text), Theme.SteelButton, icon, shortcut);
        // Lets a button without a neighbour take the whole row.
        button.Rect.Growing();
        button.Object.Add(new UIGoToPanel { m_ShowPanel = panel });
        return button;
    }

    /// <summary>
    /// Returns only the caption, because the player's name is written into it later. The plate
    /// widens with the name, so its width of 100 is just a start.
    /// </summary>
    private static Label AddUser(UiRect panel, WindowsManager windows)
    {
        var plate = panel.AddMenuButton("User", " ", Theme.Glass, Icons.User);
        plate.Object.Require<RowLayout>().FitsWidth = true;
        plate.Rect.At(Align.TopLeft, MenuFrame.Side, 40, 100, 44);
        plate.Object.Find("Icon")!.Require<Label>().Color = Theme.Accent;
        plate.Clicked.Add(windows.ChangeToUsePanel);
        var name = plate.Caption();
        // The name is shown as plain text, even if it contains tags for colour or size.
        name.Tags = false;
        return name;
    }

    /// <summary>Adds the buttons for gifts, videos, news and options.</summary>
    private static void AddCorner(UiRect panel, WindowsManager windows, UIMainPanel main)
    {
        var row = panel.AddRow("Corner", 12);
        row.FitsWidth = true;
        row.Rect.At(Align.TopRight, MenuFrame.Side, 40, 100, 44);
        main.m_bbRewardTime = row.Rect.AddGift();
        main.m_UIbbAdOffer = row.Rect.AddFilm();
        row.Rect.AddNews();
        // Unlike the ways to play, this button is made without a look at its panel.
        AddIcon(row.Rect, "Options", Icons.Gear).Object.Add(new UIGoToPanel { m_ShowPanel = windows.m_ConfigJoyPanel });
    }

    private static Button AddIcon(UiRect row, string name, string icon)
    {
        var button = row.AddMenuButton(name, "", Theme.Glass, icon);
        button.Rect.AtLeast(46, 44);
        return button;
    }

    private static void AddLogo(UiRect column)
    {
        // The line starts at 100 and is 6 high, so 130 - 106 = 24 units stay free between it and
        // the buttons.
        var sign = column.Add("Logo").AtLeast(520, 130);
        sign.AddLabel("Name", "IRONVALE", logo).Rect.At(Align.TopLeft, -4, 0, 520, 102);
        var line = sign.AddPanel("Line", Theme.AccentFill with { Radius = 3 });
        line.TakesPointer = false;
        line.Rect.At(Align.TopLeft, 0, 100, 84, 6);
    }
}
