/*
 * Builds the page of the signed-in player: a card with portrait and name, the progress between two
 * ranks, and buttons for the career, achievements, leaderboards, login and logout. Fill creates
 * the widgets first, hands them to UIUserPanel through its fields, and then connects four buttons
 * to that object's methods. It takes its screen from WindowsManager, so the empty screens must
 * exist before it runs. AddRank, AddBadge and AddButton build the parts and return what the
 * behaviour needs to keep.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Content.Sounds;
using Ironvale.Engine.UI;
using Ironvale.Garage.Rewards;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels.Rewards;

/// <summary>The player's own page. The behaviour is in <see cref="UIUserPanel"/>.</summary>
internal static class UserPanel
{
    /// <summary>
    /// Used for the least width and height, and halved for the corner radius: 56 with a radius of
    /// 28 gives a circle.
    /// </summary>
    private const float PortraitSize = 56;

    public static void Fill(WindowsManager windows)
    {
        var panel = windows.m_CPGPanel!;
        var frame = new MenuFrame(panel, Phrase.Of("UserPanel.title"), Icons.User);
        var card = frame.Body.AddColumn("Card", Theme.Gap, new Edges(32, 28));
        // The card grows with its content, so the height of 100 set below is just a starting
        // value.
        card.FitsHeight = true;
        card.Object.Add<Panel>().Style = Theme.Card;
        card.Rect.At(Align.Top, 0, 30, 560, 100);
        var head = card.Rect.AddRow("Head");
        head.Align = Align.Centre;
        head.Stretches = false;
        var portrait = head.Rect.AddImage("Portrait");
        portrait.Radius = PortraitSize / 2;
        portrait.Rect.AtLeast(PortraitSize, PortraitSize);
        var name = head.Rect.AddLabel("Name", "", Theme.Display, Align.Centre);
        // The name is a player's own text, so tags stay off and its characters aren't read as
        // markup.
        name.Tags = false;
        var rank = AddRank(card.Rect);
        var career = AddButton(card.Rect, "Career", "UserPanel.bb_career", Icons.Medal);
        // This button needs no handler from UIUserPanel, because UIGoToPanel holds the target. The
        // reference is enough, whether or not that panel is filled yet.
        career.Object.Add(new UIGoToPanel { m_ShowPanel = windows.m_PerfilPanel });
        var service = card.Rect.AddButtonRow();
        var achievements = AddButton(service.Rect, "Achievements", "UserPanel.bb_achievement", Icons.Trophy);
        var scores = AddButton(service.Rect, "Leaderboards", "UserPanel.bb_scoreboard", Icons.Crown);
        achievements.Rect.Growing();
        scores.Rect.Growing();
        var login = AddButton(card.Rect, "Login", "UserPanel.bb_login", Icons.User);
        var logout = AddButton(card.Rect, "Logout", "UserPanel.bb_logout", Icons.Power);
        panel.FocusesFirst(login);
        // The initialiser fetches UISelectOnInput with Require, so the panel must have that
        // component by now.
        var user = panel.Object.Add(new UIUserPanel
        {
            m_User = head.Object.Add(new UIRowPerfilUser { m_ImgUser = portrait, m_TextUser = name }),
            m_Rank = rank,
            m_bb_login = login,
            m_bb_achievement = achievements,
            m_bb_scoreboard = scores,
            m_bb_career = career,
            m_bb_logout = logout,
            m_AudioLogin = InterfaceSounds.Achievement,
            m_AudioLogout = InterfaceSounds.Back,
            m_UISelectOnInput = panel.Object.Require<UISelectOnInput>(),
        });
        // The handlers are methods of the object that itself needs the buttons, so they can be
        // connected only after both exist.
        achievements.Clicked.Add(user.ClickAchievementsUI);
        scores.Clicked.Add(user.ClickLeaderboardUI);
        login.Clicked.Add(user.SignIn);
        logout.Clicked.Add(user.SignOut);
    }

    private static RankProgress AddRank(UiRect card)
    {
        var well = card.AddPanel("Rank", Theme.Well).Rect;
        // The badges are 136 high, which leaves 6 above and below them in a well of 148.
        well.AtLeast(0, 148);
        var now = AddBadge(well, Align.Left);
        var next = AddBadge(well, Align.Right);
        var share = well.AddLabel("Share", "", Theme.Heading, Align.Centre);
        share.Rect.At(Align.Centre, 0, 34, 160, 28);
        // The bar counts to 100, so it takes a percentage and not a fraction. The card's inner
        // width of 496, less 140 for each badge with its offset, leaves 216 for these 210.
        var bar = well.AddSteelBar("Way", maximum: 100);
        bar.Rect.At(Align.Centre, 0, 8, 210, 12);
        return well.Object.Add(new RankProgress
        {
            m_ImgCurrentLevel = now.Badge,
            m_CurrentLevelName = now.Name,
            m_ImgNextLevel = next.Badge,
            m_NextLevelName = next.Name,
            m_PercentNextLevel = share,
            m_SliderPercentNextLevel = bar,
        });
    }

    /// <summary>
    /// The offset of 10 counts from the given side, so one method serves both ends. The picture
    /// ends 92 below the top and the name starts at 96, so they don't overlap.
    /// </summary>
    private static (Image Badge, Label Name) AddBadge(UiRect well, Align side)
    {
        var place = well.Add("Badge").At(side, 10, 0, 130, 136);
        var badge = place.AddImage("Picture");
        badge.KeepsAspect = true;
        badge.Rect.At(Align.Top, 0, 8, 76, 84);
        var name = place.AddLabel("Name", "", Theme.Note, Align.Centre);
        name.Wrap = true;
        name.Rect.At(Align.Bottom, 0, 4, 130, 36);
        return (badge, name);
    }

    /// <summary>
    /// The text is a phrase's key, not the words shown. The least width of 0 leaves the width to
    /// the column or row around the button.
    /// </summary>
    private static Button AddButton(UiRect card, string name, string text, string icon)
    {
        var button = card.AddMenuButton(name, Phrase.Of(text), Theme.SteelButton, icon);
        button.Rect.AtLeast(0, 52);
        return button;
    }
}
