using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels.Together;

/// <summary>
/// The lobby, where the players of a game get ready: its members on the left, and the map beside them.
/// The behaviour is in <see cref="UIPlayNetworkLobbyPlayers"/>.
/// </summary>
internal static class LobbyPanel
{
    private const float PictureHeight = 300;

    // The width that the back button needs, with the hint for gamepads.
    private const float BackRoom = 216;

    private static readonly Template Map = new("MapCell", BuildMap);

    public static void Fill(WindowsManager windows)
    {
        var panel = windows.m_PlayNetworkLobbyPlayerPanel!;
        panel.Object.Add<UISelectOnInput>();
        var all = panel.Add("All");
        var frame = new MenuFrame(panel, Phrase.Of("MainPanel.bb_friends"), Icons.Users, all);
        var list = frame.Stage.AddList("Members");
        list.Object.Require<Panel>().Style = new PanelStyle(Color.Clear, 0);
        list.Content!.Object.Require<ColumnLayout>().Spacing = 10;
        // The list is a little wider than the area that holds it, so that the rows align with the title and the glow of the
        // player's own row isn't cut off.
        list.Object.Require<UiRect>().Fill(new Edges(-12, -12));
        var lobby = new UIPlayNetworkLobbyPlayers
        {
            m_CanvasGroup = all.Object.Add<UiGroup>(),
            m_OwnRow = LobbyRows.Own,
            m_OtherRow = LobbyRows.Other,
            m_list = list,
            m_bbUpgrade = frame.AddAction("Garage", Phrase.Of("MainPanel.bb_garage"), Icons.Wrench, PadControl.Action4),
        };
        lobby.m_about = frame.AddActionText("About", BackRoom);
        frame.PutMessagesAtTop();
        AddMaps(frame.AddCard(), lobby);
        panel.Object.Add(lobby);
    }

    private static void AddMaps(ColumnLayout card, UIPlayNetworkLobbyPlayers lobby)
    {
        card.Padding = new Edges(0, 0, 0, Theme.Margin);
        var place = card.Rect.Add("Maps").Growing();
        var window = place.AddImage("Window");
        window.Color = Color.Clear;
        window.Rect.Clips = true;
        var scroller = window.Object.Add(new CarouselScroller { ItemWidth = 300 });
        var maps = lobby.m_HSSnapScenes = window.Object.Add(new SceneGlideScrollView
        {
            m_scrollPositionController = scroller,
            cellBase = Map,
            CellParent = window.Rect.Add("Cells"),
            CellSpacing = 1,
            Loops = true,
        });
        lobby.m_map = place.Add("Map").At(Align.Top, 0, 0, 220, PictureHeight).Object.Add<Widget>();
        var arrows = place.Add("Arrows");
        lobby.m_scenes = arrows.Object.Add<UiGroup>();
        AddArrow(arrows, "PreviousMap", Icons.Left, Align.TopLeft, maps.PreviousScreen);
        AddArrow(arrows, "NextMap", Icons.Right, Align.TopRight, maps.NextScreen);
        lobby.m_mode = card.Rect.AddLabel("Mode", "", Theme.Strong with { Colour = Theme.Accent }, Align.Centre);
    }

    private static void AddArrow(UiRect parent, string name, string icon, Align side, Action turn)
    {
        var arrow = parent.AddMenuButton(name, "", Theme.Glass, icon);
        arrow.Rect.At(side, 10, (PictureHeight - 56) / 2, 44, 56);
        arrow.Navigation = new Navigation(NavigationMode.None);
        arrow.Clicked.Add(turn);
        arrow.Object.Add(new UIPadMode
        {
            m_withPad = arrow.Rect.AddBumperHint(side == Align.TopRight).Object,
            m_withoutPad = arrow.Object.Find("Icon")!,
        });
    }

    private static void BuildMap(SceneObject cell)
    {
        var rect = cell.Add<UiRect>().Fill();
        cell.Add(new Image { Color = Color.Clear });
        // The icon of the entry "Any map", which has no picture. The pictures of the other entries cover it.
        rect.AddIcon("Any", Icons.Map, 88, Theme.FaintText).Rect.At(Align.Top, 0, 0, 200, PictureHeight);
        var picture = rect.AddImage("Picture");
        picture.Radius = Theme.LargeRadius;
        picture.TakesPointer = false;
        picture.IsCropped = true;
        picture.Rect.AnchorMin = new Vector2(0, 1);
        picture.Rect.OffsetMin = new Vector2(0, -PictureHeight);
        picture.Rect.OffsetMax = Vector2.Zero;
        var text = rect.AddColumn("Text", Theme.SmallGap, new Edges(Theme.Margin, 0));
        text.Rect.Fill(new Edges(0, PictureHeight + 18, 0, 0));
        text.Align = Align.Top;
        var name = text.Rect.AddLabel("Name", "", Theme.Title, Align.Centre);
        var about = text.Rect.AddLabel("About", "", Theme.Body, Align.Centre);
        about.Wrap = true;
        cell.Add(new UIRowSceneEntry { m_Image = picture, m_TextDescScene = name, m_about = about });
    }
}
