/*
 * Builds the row of buttons at the top right of the menus: gift, video offer, coins, score and
 * user. Build puts them together and hands their captions, pictures and groups to one UIpn_user on
 * the bar. AddGift and AddFilm are extension methods for any row, and each attaches its own
 * behaviour to its button, so they also work without the bar.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.UI;
using Ironvale.Garage.Rewards;
using Ironvale.UI.Framework;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels.Rewards;

/// <summary>The player's data at the top right of most menus. The behaviour is in <see cref="UIpn_user"/>.</summary>
internal static class TopBar
{
    private const float Height = 40;
    private const float PortraitSize = 28;

    /// <summary>
    /// Half the height as radius, 20 for 40, gives the buttons fully round ends. It follows Height
    /// when that changes.
    /// </summary>
    private static readonly PanelStyle Pill = Theme.Glass with { Radius = Height / 2 };

    public static UiRect Build(UiRect canvas)
    {
        var bar = canvas.AddRow("TopBar", 10);
        bar.FitsWidth = true;
        bar.Align = Align.Right;
        // The width of 100 is only a starting value, because FitsWidth lets the row take its width
        // from its content.
        bar.Rect.At(Align.TopRight, MenuFrame.Side, 12, 100, Height);
        var gift = bar.Rect.AddGift();
        var film = bar.Rect.AddFilm();
        // AddGift and AddFilm make plain glass buttons, so the bar's round style is put on them
        // here.
        foreach (var button in new[] { gift.Object, film.Object })
            button.Require<Panel>().Style = Pill;
        var coins = AddPlate(bar.Rect, "Coins", Icons.Coins);
        var score = AddPlate(bar.Rect, "Score");
        var medal = score.Rect.AddImage("Medal");
        medal.KeepsAspect = true;
        medal.TakesPointer = false;
        medal.Rect.AtLeast(24, 26);
        // The medal was added after the caption, so it has to move to the front to stand before
        // the text. The portrait below needs the same step.
        medal.Object.SiblingIndex = 0;
        var user = AddPlate(bar.Rect, "User", Icons.User);
        // The caption shows a player's name, so any markup in it should appear as plain text.
        user.Caption().Tags = false;
        var portrait = user.Rect.AddImage("Portrait");
        portrait.Radius = PortraitSize / 2;
        portrait.TakesPointer = false;
        portrait.Rect.AtLeast(PortraitSize, PortraitSize);
        portrait.Object.SiblingIndex = 0;
        // m_Ways holds a separate group for gift, film and user, while m_canvasGroup covers the
        // whole bar. Coins and score have no group of their own, so they can only fade together
        // with the bar.
        var content = new UIpn_user
        {
            m_TxCoins = coins.Caption(),
            m_TxScore = score.Caption(),
            m_TxUser = user.Caption(),
            m_ImUser = portrait,
            m_NoUser = user.Object.Find("Icon")!,
            m_ImMedal = medal,
            m_btn_Coin = coins,
            m_btn_Score = score,
            m_bbRewardTime = gift,
            m_UIbbAdOffer = film,
            m_Ways = [.. new Component[] { gift, film, user }.Select(static way => way.Object.Add<UiGroup>())],
            m_canvasGroup = bar.Object.Add<UiGroup>(),
        };
        // The handler is a method of content, and content needs the finished buttons, so the click
        // can only be connected at this point.
        user.Clicked.Add(content.ClickUsePanel);
        bar.Object.Add(content);
        return bar.Rect;
    }

    /// <summary>Adds the button that opens the reward boxes.</summary>
    public static bbRewardTime AddGift(this UiRect row)
    {
        var button = row.AddMenuButton("Gift", "", Theme.Glass);
        button.Object.Require<RowLayout>().Padding = new Edges(12, 6);
        button.Rect.AtLeast(46, Height);
        var picture = button.Rect.AddImage("Picture");
        picture.KeepsAspect = true;
        picture.TakesPointer = false;
        picture.Rect.AtLeast(30, 30);
        // Both badges get the same picture object, so a change that either of them makes to it
        // shows for the other as well.
        return button.Object.Add(new bbRewardTime
        {
            m_TextCount = AddBadge(button.Rect, "Count", picture),
            m_TextTime = AddBadge(button.Rect, "Time", picture),
            m_BoxTexture = BoxPictures.All,
            m_GiftTexture = BoxPictures.Gift,
        });
    }

    /// <summary>Adds the button that offers coins for a video.</summary>
    public static UIbbAdOffer AddFilm(this UiRect row)
    {
        var button = row.AddMenuButton("Film", "", Theme.Glass, Icons.Film);
        button.Rect.AtLeast(46, Height);
        var offer = new UIbbAdOffer { m_bbAdOffer = button };
        button.Clicked.Add(offer.ClickAdOffer);
        return button.Object.Add(offer);
    }

    /// <summary>
    /// The badge owns only its text, which starts empty. The picture belongs to the button and is
    /// just referenced here.
    /// </summary>
    private static bbIcon AddBadge(UiRect button, string name, Image picture)
    {
        var place = button.AddRow(name);
        var text = place.Rect.AddLabel("Text", "", Theme.Strong);
        return place.Object.Add(new bbIcon { m_Text = text, rawImage = picture });
    }

    private static Button AddPlate(UiRect bar, string name, string icon = "")
    {
        // The caption starts as a space, unlike the empty one of the gift and film buttons. Build
        // fetches this label through Caption() and passes it on to be filled.
        var plate = bar.AddMenuButton(name, " ", Pill, icon);
        plate.Object.Require<RowLayout>().Padding = new Edges(16, 8);
        plate.Rect.AtLeast(46, Height);
        // There is an icon to colour only if one was given. The score plate passes none and gets
        // the medal picture instead.
        if (icon.Length > 0)
            plate.Object.Find("Icon")!.Require<Label>().Color = Theme.Accent;
        return plate;
    }
}
