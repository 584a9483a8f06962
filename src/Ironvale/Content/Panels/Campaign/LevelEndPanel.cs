using Ironvale.Content.Music;
using Ironvale.Content.Panels.Parts;
using Ironvale.Content.Soldiers;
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
    private const int Stars = 2;
    private const int Rewards = 3;
    private const int Coins = 7;

    private static readonly TextLook Result = new(FontFace.Bold, 60, Theme.Text);

    // Darkens mainly the sides, so that the battlefield stays visible.
    private static readonly Texture Dusk = new("level end dusk", 128, 72, static painter => painter.Fill(static at =>
    {
        var from = (at - new Vector2(0.34f, 0.55f)) * new Vector2(1.35f, 1.2f);
        return Color.FromRgb(0x0B1222).WithAlpha(0.1f + 0.6f * Math.Clamp(from.LengthSquared() * 1.8f, 0, 1));
    }));

    private static readonly Texture Rays = new("turning light", 256, 256, static painter => painter.Fill(static at =>
    {
        var from = at - new Vector2(0.5f);
        var ray = MathF.Pow(0.5f + 0.5f * MathF.Sin(MathF.Atan2(from.Y, from.X) * 9), 2);
        return Color.FromRgb(0xFFE6A0).WithAlpha(ray * Math.Clamp(1 - from.Length() * 2, 0, 1) * 0.5f);
    }));

    public static void Fill(WindowsManager windows)
    {
        var panel = windows.m_LevelEndPlayer!;
        var all = panel.Add("All");
        all.AddImage("Dusk", Dusk);
        var frame = new MenuFrame(panel, " ", Icons.Flag, all);
        frame.Head.Object.Active = false;
        var card = frame.AddCard();
        var light = frame.Stage.AddImage("Light", Rays);
        light.TakesPointer = false;
        light.Rect.At(Align.Centre, 0, 204, 460, 460);
        var end = new UILevelEndPanel
        {
            m_TransformSplash = light.Object,
            m_ClipEfeftWin = ResultMusic.Won,
            m_ClipEfeftGameOver = ResultMusic.Lost,
            m_ClipStar = ItemSounds.Coin,
        };
        end.m_txTitle = frame.Stage.AddLabel("Result", "", Result, Align.Centre);
        end.m_txTitle.Rect.At(Align.Top, 0, 168, 700, 76);
        // The text needs an outline, since it has no background.
        end.m_txTitle.Object.Add(new Outline { Color = Color.FromRgb(0x16213A), Distance = new Vector2(3) });
        end.m_txStage = card.Rect.AddLabel("Level", "", Theme.Title with { Size = 25 });
        end.m_mainStar = AddStar(frame.Stage, card.Rect, 0, -48, 190, isPrimary: true);
        end.m_stars =
        [
            .. Enumerable.Range(0, Stars)
                .Select(i => AddStar(frame.Stage, card.Rect, i == 0 ? -176 : 176, 8, 128, isPrimary: false)),
        ];
        card.Rect.Add("Space").Growing();
        var rewards = card.Rect.AddRow("Rewards", 12);
        rewards.Rect.AtLeast(0, 128);
        end.m_TransformRootReward = rewards.Object;
        end.m_rewards = [.. Enumerable.Range(0, Rewards).Select(_ => rewards.Rect.AddReward())];
        end.m_rank = AddRank(card.Rect);
        end.m_txMsg = card.Rect.AddLabel("Advice", Phrase.Of("LevelEndPlayer.advice"), Theme.Heading);
        end.m_txMsg.Wrap = true;
        end.m_bbPlayAgain = frame.AddMainAction("Again", Phrase.Of("LevelEndPlayer.bb_again"), Icons.Play);
        end.m_bbPlayAgain.Clicked.Bind(end.ClickPlayAgain);
        end.m_bbMenu = frame.AddMainAction("Menu", Phrase.Of("LevelEndPlayer.bb_menu"), Icons.Home);
        end.m_bbMenu.Clicked.Bind(end.BackButonPress);
        end.m_bbLeave = frame.AddAction("Menu", Phrase.Of("LevelEndPlayer.bb_menu"), Icons.Home, PadControl.Action4);
        end.m_bbLeave.Clicked.Bind(end.BackButonPress);
        end.m_BackButton = end.m_bbMenu;
        end.m_bbAdOffer = frame.AddAction("Video", " ", Icons.Play);
        end.m_bbAdOffer.Clicked.Bind(end.ClickAdOffer);
        end.m_Party = panel.Object.Add(new VictoryParty
        {
            m_Guests = [Revellers.FlagWaver, Revellers.Fan, Revellers.King, Revellers.Skeleton],
            m_Places = [new(3.4f, 2.2f), new(-3.6f, 1.6f), new(3.9f, -0.8f), new(-1.4f, 3.6f)],
        });
        end.m_CoinStream = panel.Object.Add(new CoinStream
        {
            m_Coins = [.. Enumerable.Range(0, Coins).Select(_ => AddCoin(all))],
        });
        panel.Object.Add(end);
    }

    /// <summary>Adds a large star, and the line on the card with its objective.</summary>
    private static ObjectiveUI AddStar(UiRect stage, UiRect card, float x, float y, float side, bool isPrimary)
    {
        var line = card.AddObjective(isPrimary);
        var star = stage.AddImage("Star", StarPicture.Large);
        star.TakesPointer = false;
        star.Rect.At(Align.Top, x, y, side, side);
        line.m_LargeImage = star;
        return line;
    }

    private static RankProgress AddRank(UiRect card)
    {
        var well = card.AddPanel("Rank", Theme.Well);
        well.Rect.AtLeast(0, 84);
        var now = AddBadge(well.Rect, Align.Left);
        var next = AddBadge(well.Rect, Align.Right);
        var share = well.Rect.AddLabel("Share", "", Theme.Strong, Align.Centre);
        share.Rect.At(Align.Centre, 0, -14, 160, 24);
        var bar = well.Rect.AddBar("Way", maximum: 100);
        bar.Object.Require<UiRect>().At(Align.Centre, 0, 14, 170, 12);
        return well.Object.Add(new RankProgress
        {
            m_ImgCurrentLevel = now,
            m_ImgNextLevel = next,
            m_PercentNextLevel = share,
            m_SliderPercentNextLevel = bar,
        });
    }

    private static Image AddCoin(UiRect all)
    {
        var coin = all.AddImage("Coin", StarPicture.Coin);
        coin.TakesPointer = false;
        coin.Rect.At(Align.Centre, 0, 0, 28, 28);
        coin.Object.Active = false;
        return coin;
    }

    private static Image AddBadge(UiRect well, Align side)
    {
        var badge = well.AddImage("Badge");
        badge.KeepsAspect = true;
        badge.Rect.At(side, 14, 0, 52, 60);
        return badge;
    }
}
