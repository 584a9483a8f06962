/*
 * Builds four dialogs: the list of ways to earn coins, two offers to watch a video for a prize,
 * and the request to rate the game. Each Fill method takes its panel from the WindowsManager, lays
 * out the controls, and then attaches one behaviour component that receives them. The two video
 * offers share AddOffer, and the rate request calls OfferDialog directly because its texts and its
 * third button differ.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Content.Sounds;
using Ironvale.Engine.UI;
using Ironvale.Garage.Rewards;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Content.Panels.Rewards;

/// <summary>The panels about ways to get coins, the offers for watching a video, and the request to rate the game.</summary>
internal static class OfferPanels
{
    public static void FillMoreCoins(WindowsManager windows)
    {
        var panel = windows.m_MoreCoinsPanel!;
        var dim = panel.AddDim();
        var card = panel.AddDialog("Card", 520);
        // The dim layer is made before the card, but this component can only follow afterwards,
        // because it needs the card's rectangle as the area where clicks don't close the window.
        dim.Object.Add(new UICloseWindowsOnClick { m_IgnoreArea = card.Rect });
        card.Rect.AddLabel("Title", Phrase.Of("MoreCoinsPanel.tx_title"), Theme.Title, Align.Centre);
        AddSource(card, Icons.Crosshairs, "MoreCoinsPanel.tx_battles");
        AddSource(card, Icons.Medal, "MoreCoinsPanel.tx_ranks");
        AddSource(card, Icons.Gift, "MoreCoinsPanel.tx_boxes");
        var video = card.Rect.AddListRow("Video");
        video.Rect.AddIcon("Icon", Icons.Film, 20, Theme.Accent).Rect.AtLeast(28, 0);
        // Starts empty because the amount isn't known here. UIMoreCoins receives the label, and
        // also the object of the whole row, so it can treat icon, amount and button as one.
        var coins = video.Rect.AddLabel("Coins", "", Theme.Strong);
        coins.Rect.Growing();
        var watch = video.AddRowAction("Watch", Phrase.Of("MoreCoinsPanel.bb_watch"), Theme.AccentButton);
        var close = card.Rect.AddMenuButton("Close", Phrase.Of("Gegal.Close"), Theme.SteelButton);
        close.Rect.AtLeast(0, 52);
        close.Clicked.Add(windows.PressBackButton);
        panel.SuggestsAnswer(close);
        panel.Object.Add(new UIMoreCoins
        {
            m_ObjectLineAdVideo = video.Object,
            m_bb_CoinsAds = watch,
            m_lb_Coins50 = coins,
            m_FailBayVeichicleClip = GarageSounds.Refused,
        });
    }

    /// <summary>
    /// The prize is fixed here to the gold bonus, so UIAdOffer only needs the two buttons.
    /// FillBoxOffer instead hands its prize picture to the behaviour and sets no bonus itself.
    /// </summary>
    public static void FillCoinOffer(WindowsManager windows)
    {
        var panel = windows.m_AdOfferPanel!;
        var dialog = AddOffer(panel, "AdOfferPanel");
        dialog.Picture.AddPrize(112, 240).bonusID = GameConsts.k_GOLD_ID;
        panel.Object.Add(new UIAdOffer { m_ButtonYes = dialog.Yes, m_ButtonLate = dialog.Later });
    }

    public static void FillBoxOffer(WindowsManager windows)
    {
        var panel = windows.m_AdOfferBoxPanel!;
        var dialog = AddOffer(panel, "AdOfferBoxPanel");
        panel.Object.Add(new UIAdOfferBox
        {
            m_ButtonYes = dialog.Yes,
            m_ButtonLate = dialog.Later,
            m_ImgBox = dialog.Picture.AddPrize(112, 240),
            m_audioSelected = InterfaceSounds.Achievement,
        });
    }

    /// <summary>Fills the panel that asks the player to rate the game.</summary>
    public static void FillRate(WindowsManager windows)
    {
        var panel = windows.m_RatePanel!;
        var dialog = OfferDialog.Add(
            panel, Phrase.Of("RatePanel.tx_title"), Phrase.Of("RatePanel.tx_text"), Phrase.Of("RatePanel.bb_yes"),
            Phrase.Of("AdOfferPanel.bb_later"));
        dialog.Picture.AddTurningLight(240);
        dialog.Picture.AddIcon("Star", Icons.Star, 84, Theme.Accent);
        // OfferDialog.Add takes texts for two buttons only, so the third one is added to the same
        // button row here.
        var no = dialog.Buttons.AddMenuButton("No", Phrase.Of("Global.No"), Theme.SteelButton);
        no.Rect.AtLeast(90, 52);
        panel.Object.Add(new UIRate { m_ButtonYes = dialog.Yes, m_ButtonLate = dialog.Later, m_ButtonNo = no });
    }

    /// <summary>
    /// The name in texts is a prefix for phrase keys: "AdOfferPanel" leads to
    /// "AdOfferPanel.tx_title" and "AdOfferPanel.tx_text". The button texts don't depend on it, so
    /// a change to them affects both offers.
    /// </summary>
    private static OfferDialog AddOffer(UiRect panel, string texts) => OfferDialog.Add(
        panel, Phrase.Of($"{texts}.tx_title"), Phrase.Of($"{texts}.tx_text"), Phrase.Of("MoreCoinsPanel.bb_watch"),
        Phrase.Of("AdOfferPanel.bb_later"));

    private static void AddSource(ColumnLayout card, string icon, string text)
    {
        var row = card.Rect.AddRow("Source", Theme.Gap);
        row.Stretches = false;
        row.Rect.AddIcon("Icon", icon, 20, Theme.Accent).Rect.AtLeast(28, 0);
        var label = row.Rect.AddLabel("Text", Phrase.Of(text), Theme.Body with { Size = 18 });
        label.Wrap = true;
        label.Rect.Growing();
    }
}
