/*
 * Builds two celebration screens on a common base. The private Add lays out the background, the
 * turning light with the badge, the gains and the continue button, and returns a UIPatentUpPanel
 * that isn't attached to anything yet. FillRankUp and FillBonus then add their own title, set the
 * remaining fields and attach the component to the panel.
 */
using Ironvale.Content.Catalogue;
using Ironvale.Content.Panels.Parts;
using Ironvale.Content.Sounds;
using Ironvale.Engine.UI;
using Ironvale.Garage.Rewards;
using Ironvale.UI.Framework;

namespace Ironvale.Content.Panels.Rewards;

/// <summary>
/// The panel that celebrates a new rank, and the one for coins and items that the player gets without a new rank.
/// <see cref="UIPatentUpPanel"/> is the behaviour of both panels.
/// </summary>
internal static class SplashPanels
{
    private static readonly PanelStyle Night = new(
        Color.FromRgb(0x1B2640).WithAlpha(0.94f), Color.FromRgb(0x0A0E17).WithAlpha(0.97f));

    public static void FillRankUp(WindowsManager windows)
    {
        var panel = windows.m_LevelUpPanel!;
        // The component stays detached until its title, goods and sound are set, so it is complete
        // when it joins the panel.
        var splash = Add(panel, windows);
        var title = panel.AddLabel("Title", "", Theme.Display, Align.Centre);
        title.Wrap = true;
        title.Rect.At(Align.Centre, 0, 222, 1000, 110);
        splash.m_txTitle = title;
        splash.m_Goods = panel.AddLabel("Goods", "", Theme.Strong, Align.Centre);
        splash.m_Goods.Rect.At(Align.Centre, 0, -231, 1000, 28);
        splash.m_ClipEfeftOnOpen = MomentSounds.Promoted;
        panel.Object.Add(splash);
    }

    /// <summary>
    /// Here the title is a fixed phrase and the badge shows the gold picture, so m_txTitle and
    /// m_Goods stay unset. The opening sound goes to the additional UIBonusPanel and not to the
    /// splash.
    /// </summary>
    public static void FillBonus(WindowsManager windows)
    {
        var panel = windows.m_UIBonusPanel!;
        var splash = Add(panel, windows);
        panel.AddLabel("Title", Phrase.Of("BonusPanel.tx_title"), Theme.Display, Align.Centre)
            .Rect.At(Align.Centre, 0, 222, 1000, 110);
        splash.m_imgPatent.Texture = Bonuses.All.FindByName(GameConsts.k_GOLD_ID)!.imgResource;
        panel.Object.Add(splash);
        panel.Object.Add<UIBonusPanel>().m_ClipEfeftOnOpen = MomentSounds.Promoted;
    }

    /// <summary>
    /// The caller must attach the returned component itself, after setting whatever differs between
    /// the two panels.
    /// </summary>
    private static UIPatentUpPanel Add(UiRect panel, WindowsManager windows)
    {
        panel.AddPanel("Ground", Night);
        var stage = panel.Add("Stage").At(Align.Centre, 0, 20, 300, 300);
        stage.AddTurningLight(720);
        var badge = stage.AddImage("Badge");
        badge.KeepsAspect = true;
        badge.Rect.At(Align.Centre, 0, 0, 220, 252);
        var gains = panel.AddRow("Gains", 40);
        gains.FitsWidth = true;
        gains.Rect.At(Align.Centre, 0, -188, 100, 56);
        var coins = AddGain(gains.Rect, "Coins");
        // The coin picture is always the gold bonus, so it is set once here. The items' picture
        // varies, so the component receives that image as m_imgItens.
        coins.Picture.Texture = Bonuses.All.FindByName(GameConsts.k_GOLD_ID)!.imgResource;
        var items = AddGain(gains.Rect, "Items");
        var go = panel.AddMenuButton("Continue", Phrase.Of("Geral.Continue"), Theme.AccentButton);
        go.Rect.At(Align.Bottom, 0, 40, 260, 60);
        go.Clicked.Add(windows.PressBackButton);
        panel.FocusesFirst(go);
        return new UIPatentUpPanel
        {
            m_imgPatent = badge,
            m_txCoins = coins.Text,
            m_txItens = items.Text,
            m_imgItens = items.Picture,
        };
    }

    /// <summary>
    /// Makes an amount with a picture to its right. Both start empty, and the caller gets them back
    /// to fill or pass on.
    /// </summary>
    private static (Label Text, Image Picture) AddGain(UiRect parent, string name)
    {
        var row = parent.AddRow(name, 14);
        var text = row.Rect.AddLabel("Amount", "", Theme.Display, Align.Right);
        var picture = row.Rect.AddImage("Picture");
        picture.KeepsAspect = true;
        picture.Rect.AtLeast(52, 52);
        return (text, picture);
    }
}
