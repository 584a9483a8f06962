/*
 * Builds the widgets of the panel that ends a level and hands them to their behaviour. Fill
 * creates the UILevelEndPanel first, stores each widget in one of its fields as it is built, and
 * adds it to the panel only at the end. The stage carries the lights, the stars and the result,
 * while the card carries the texts, rewards and rank from the top down. The helpers each build one
 * kind of widget and return what the behaviour needs to hold.
 */
using Ironvale.Content.Music;
using Ironvale.Content.Panels.Parts;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels.Campaign;

/// <summary>
/// The result of a level: stars above the battlefield, and their rewards on a card. <see cref="UILevelEndPanel"/> is its
/// behaviour.
/// </summary>
internal static class LevelEndPanel
{
    /// <summary>
    /// The points get one more box in the same row, so the row holds four.
    /// </summary>
    private const int Rewards = 3;
    private const int Coins = 9;

    private static readonly TextLook Result = new(FontFace.Bold, 62, Theme.Text);
    private static readonly TextLook Objective = new(FontFace.SemiBold, 16, Theme.Text);
    private static readonly TextLook Land = new(FontFace.Bold, 14, Theme.Accent);

    private static readonly PanelStyle CountedCoins = new(
        Theme.DarkText.WithAlpha(0.6f), Theme.Accent.WithAlpha(0.2f), Theme.Radius, Border: Theme.Accent, BorderWidth: 2,
        Shadow: Theme.Accent.WithAlpha(0.4f), ShadowSize: 20);

    /// <summary>
    /// The window manager's panel for the end of a level must exist already. Each call adds a whole
    /// new set of widgets, so call it once for a panel.
    /// </summary>
    public static void Fill(WindowsManager windows)
    {
        var panel = windows.m_LevelEndPlayer!;
        var all = panel.Add("All");
        all.AddImage("Dusk", ResultPictures.Dusk);
        var frame = new MenuFrame(panel, " ", Icons.Flag, all);
        // The frame's own head is hidden, because the result stands in large letters on the stage
        // instead. That is why its title is only a blank.
        frame.Head.Object.Active = false;
        var card = frame.AddCard();
        var halo = AddLight(frame.Stage, "Halo", ResultPictures.Halo, 760);
        var light = AddLight(frame.Stage, "Light", ResultPictures.Rays, 1100);
        // The behaviour isn't attached to an object yet, so the fields can be filled in any order
        // that suits the layout.
        var end = new UILevelEndPanel
        {
            m_Halo = halo,
            m_TransformSplash = light,
            m_ClipEfeftWin = ResultMusic.Won,
            m_ClipEfeftGameOver = ResultMusic.Lost,
            m_ClipStar = ItemSounds.Coin,
            m_RewardLook = Theme.Well,
            m_CountedLook = CountedCoins,
        };
        var head = card.Rect.AddColumn("Head", 2);
        end.m_Land = head.Rect.AddLabel("Land", "", Land);
        end.m_txStage = head.Rect.AddLabel("Level", "", Theme.Title);
        // AddStar adds a line to this column for each star, so the order of the calls is the order
        // of the objectives: the victory first, then the two side stars, then what was found.
        var goals = card.Rect.AddColumn("Objectives", 8);
        // The largest star is that of the victory. One that is missing beside it doesn't look like a defeat.
        end.m_mainStar = AddStar(frame.Stage, goals.Rect, 0, 36, 216, 0);
        // The side stars mirror each other in place and tilt. They are smaller than the middle one
        // and sit 46 lower.
        end.m_stars =
        [
            AddStar(frame.Stage, goals.Rect, -174, 82, 156, 14),
            AddStar(frame.Stage, goals.Rect, 174, 82, 156, -14),
        ];
        // This line comes straight from AddObjective, so unlike the others it gets no large star
        // on the stage.
        end.m_Found = goals.Rect.AddObjective(isPrimary: false);
        end.m_Found.m_AchievedImage!.Texture = StarPicture.Coin;
        end.m_Found.m_SummaryText!.Phrase = Phrase.Of("LevelEndPlayer.found");
        end.m_txTitle = frame.Stage.AddLabel("Result", "", Result, Align.Centre);
        // The largest star has its middle at 36 and a side of 216, so it ends at 144, just above
        // this label.
        end.m_txTitle.Rect.At(Align.Top, 0, 158, 700, 76);
        // The text needs an outline, since it has no background.
        end.m_txTitle.Object.Add(new Outline { Color = Color.FromRgb(0x16213A), Distance = new Vector2(2) });
        // The empty element takes up the spare height of the card, which keeps the rewards, the
        // rank and the advice at its lower end.
        card.Rect.Add("Space").Growing();
        var rewards = card.Rect.AddRow("Rewards", 12);
        end.m_TransformRootReward = rewards.Object;
        // The spread runs AddReward at once for each number, so these boxes stand in the row
        // before the one for the points.
        end.m_rewards = [.. Enumerable.Range(0, Rewards).Select(_ => AddReward(rewards.Rect))];
        end.m_Points = AddReward(rewards.Rect);
        end.m_Points.image.Texture = StarPicture.Large;
        end.m_rank = AddRank(card.Rect);
        end.m_txMsg = card.Rect.AddLabel("Advice", Phrase.Of("LevelEndPlayer.advice"), Theme.Strong with { Size = 17 });
        end.m_txMsg.Wrap = true;
        AddButtons(frame, end);
        end.m_Party = all.AddParty(MenuFrame.CardRoom);
        // The coins are made in advance and belong to the whole panel rather than the card, so
        // they can be placed anywhere on it.
        end.m_CoinStream = panel.Object.Add(new CoinStream
        {
            m_Coins = [.. Enumerable.Range(0, Coins).Select(_ => AddCoin(all))],
        });
        // Attached last, so that whatever the behaviour does on being added finds its widgets in
        // place.
        panel.Object.Add(end);
    }

    /// <summary>
    /// Needs the behaviour as well as the frame, since the buttons call its methods and are stored
    /// in its fields.
    /// </summary>
    private static void AddButtons(MenuFrame frame, UILevelEndPanel end)
    {
        end.m_bbPlayAgain = frame.AddMainAction("Again", Phrase.Of("LevelEndPlayer.bb_again"), Icons.Play);
        end.m_bbPlayAgain.Clicked.Add(end.ClickPlayAgain);
        end.m_bbMenu = frame.AddMainAction("Menu", Phrase.Of("LevelEndPlayer.bb_menu"), Icons.Home);
        end.m_bbMenu.Clicked.Add(end.BackButonPress);
        // A second way to the menu, as a lesser action with a pad control of its own. Both buttons
        // call the same method, so a change to leaving the level belongs there.
        end.m_bbLeave = frame.AddAction("Menu", Phrase.Of("LevelEndPlayer.bb_menu"), Icons.Home, PadControl.Action4);
        end.m_bbLeave.Clicked.Add(end.BackButonPress);
        // Each of the two menu buttons has its own group, so that one can be changed without the
        // other.
        end.m_bbMenu.Object.Add(new UiGroup());
        end.m_bbLeave.Object.Add(new UiGroup());
        end.m_BackButton = end.m_bbMenu;
        // Called when the three buttons above exist but the one for the video doesn't. Check what
        // the call covers before changing this order.
        frame.ProtectFromStrayPresses();
        end.m_bbAdOffer = frame.AddAction("Video", " ", Icons.Play);
        end.m_bbAdOffer.Clicked.Add(end.ClickAdOffer);
    }

    private static SceneObject AddLight(UiRect stage, string name, Texture picture, float side)
    {
        var light = stage.AddImage(name, picture);
        // The lights are far larger than the things around them, and would otherwise catch presses
        // meant for those.
        light.TakesPointer = false;
        // Here y counts down from the top to the upper edge. For the halo of 760 that is 36 - 380
        // = -344, so it reaches far above the stage.
        light.Rect.At(Align.Top, 0, 36 - side / 2, side, side);
        // With the pivot in the middle, a light can turn and grow around its own centre. The
        // position must then be set again, as it now refers to the middle: 36 below the top, the
        // same point as the middle of the largest star.
        light.Rect.Pivot = new Vector2(0.5f);
        light.Rect.AnchoredPosition = new Vector2(0, -36);
        return light.Object;
    }

    /// <summary>Adds a large star with its middle at x and y, and the line on the card with its objective.</summary>
    private static ObjectiveUI AddStar(UiRect stage, UiRect card, float x, float y, float side, float angle)
    {
        // One ObjectiveUI controls both the line on the card and the star on the stage, which it
        // gets as its large image below.
        var line = card.AddObjective(isPrimary: false);
        (line.m_SummaryText!.Face, line.m_SummaryText.Size, line.m_SummaryText.Color) = Objective;
        var star = stage.AddImage("Star", StarPicture.Large);
        star.TakesPointer = false;
        // The pivot is changed after placing, so that x and y mean the middle of the star and not
        // its upper edge, and the tilt turns it around that middle.
        star.Rect.At(Align.Top, x, y, side, side).Pivot = new Vector2(0.5f);
        star.Rect.Angle = angle;
        line.m_LargeImage = star;
        return line;
    }

    private static UIImageText AddReward(UiRect row)
    {
        var reward = row.AddReward();
        reward.Object.Require<UiRect>().AtLeast(92, 84);
        // The wide edge of 36 keeps the picture clear of the text, whose size is 21.
        reward.image.Rect.Fill(new Edges(6, 6, 6, 36));
        reward.text.Size = 21;
        return reward;
    }

    /// <summary>
    /// Builds the well with the present rank on the left, the next one on the right, and the
    /// progress between them.
    /// </summary>
    private static RankProgress AddRank(UiRect card)
    {
        var well = card.AddPanel("Rank", Theme.Well);
        well.Rect.AtLeast(0, 84);
        var now = AddBadge(well.Rect, Align.Left, 50);
        // The next rank is larger than the present one. The badges take up 62 and 74 with their
        // margins of 12, so the middle of the space between them is 6 left of the centre, hence
        // the -6 in the places below.
        var next = AddBadge(well.Rect, Align.Right, 62);
        var missing = well.Rect.AddLabel("Missing", "", Theme.Strong with { Size = 17 }, Align.Centre);
        missing.Rect.At(Align.Centre, -6, 22, 176, 24);
        var bar = AddBar(well.Rect, "Way", Color.FromRgb(0xFFF0C4));
        // The second bar lies exactly over the first. Its background is cleared, because it would
        // otherwise hide the first bar, which shows beyond the end of this one's fill.
        var before = AddBar(well.Rect, "Before", Theme.Accent);
        before.Object.Require<Panel>().Style = default;
        var quiet = Theme.Note with { Size = 12, Colour = Theme.SoftText.WithAlpha(0.55f) };
        var share = well.Rect.AddLabel("Share", "", quiet, Align.Centre);
        share.Rect.At(Align.Centre, -6, -22, 160, 18);
        return well.Object.Add(new RankProgress
        {
            m_ImgCurrentLevel = now,
            m_ImgNextLevel = next,
            m_PercentNextLevel = share,
            m_SliderPercentNextLevel = bar,
            m_ToNextLevel = missing,
            m_Before = before,
        });
    }

    private static Slider AddBar(UiRect well, string name, Color colour)
    {
        // The bar counts up to 100, so its value is a percentage.
        var bar = well.AddBar(name, maximum: 100);
        bar.Rect.At(Align.Centre, -6, 0, 168, 12);
        // A radius of 6 is half the height of 12, which makes the ends of the fill round.
        bar.Fill!.Object.Require<Panel>().Style = new PanelStyle(colour, 6);
        return bar;
    }

    private static Image AddCoin(UiRect all)
    {
        var coin = all.AddImage("Coin", StarPicture.Coin);
        coin.TakesPointer = false;
        coin.Rect.At(Align.Centre, 0, 0, 32, 32);
        // The coins wait switched off in the centre, so none is seen until something turns it on.
        coin.Object.Active = false;
        return coin;
    }

    private static Image AddBadge(UiRect well, Align side, float height)
    {
        var badge = well.AddImage("Badge");
        // The badge has no picture yet. Whatever it gets later keeps its proportions within the
        // square.
        badge.KeepsAspect = true;
        badge.Rect.At(side, 12, 0, height, height);
        return badge;
    }
}
