/*
 * These exhibits open menu panels about coins, ranks, accounts and crates on a player with known
 * progress. The shared base places the settings, brings the current player's coins and score to a
 * chosen state and then calls Show, in which a derived panel picks its window. Panels for a
 * signed-in player go further: they start the backend, give several friends a profile on the
 * device, and wait for the login event before they open anything. The crate panels skip that
 * preparation and place their own settings with the reward tables. State is shared through
 * singletons such as PlayerDataManager, so the settings and the player must be ready before a
 * window opens.
 */
using Ironvale.Content.Catalogue;
using Ironvale.Engine.Platform;
using Ironvale.Garage.Rewards;
using Ironvale.Match;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>A panel that is shown to a player with some progress.</summary>
public abstract class RewardPanels : PanelExhibit
{
    /// <summary>
    /// Sealed, so that a derived panel can't skip the preparation; it supplies only Show, which
    /// runs when the player is ready.
    /// </summary>
    protected sealed override void Open(WindowsManager windows)
    {
        new SceneObject("Settings").Add(new GameSettings { bonusList = Bonuses.All });
        var player = PlayerDataManager.Instance!;
        // Only the gap to 52,480 is added: a score of 50,000 gives 2,480, and one of 60,000 gives
        // 0. Without the Max, a negative gap would turn into a huge number in the cast to uint
        // below.
        var missing = Math.Max(0, 52_480 - (int)player.Score);
        // The currency is a difference too and may be negative: 6,000 coins give -740, which leads
        // back to 5,260. The new Guid gives each call an identifier of its own.
        player.AddCurrencyAndScore(5260 - player.Currency, (uint)missing, "Gallery", Guid.NewGuid().ToString(), pAutoSave: false);
        // The level is calculated from the score, so this has to follow the change of score.
        player.GetPlayerData(player.CurrentUserID)!.Level = ScoreManager.CalcLevel(player.Score);
        Show(windows);
    }

    protected abstract void Show(WindowsManager windows);
}

public sealed class PanelMoreCoins : RewardPanels
{
    public override string About => "where coins come from";

    protected override void Show(WindowsManager windows)
    {
        // The coins are shown from the configuration panel, so that panel has to be opened first.
        windows.ChangeTo(windows.m_ConfigJoyPanel, saveHistory: true);
        windows.ShowBayMoreCoins("", null);
    }
}

public sealed class PanelCoinOffer : RewardPanels
{
    public override string About => "coins for a video";

    protected override void Show(WindowsManager windows) => windows.showAdOffer();
}

public sealed class PanelRate : RewardPanels
{
    public override string About => "the wish for a rating";

    protected override void Show(WindowsManager windows) => windows.ShowFormRate();
}

public sealed class PanelRankUp : RewardPanels
{
    public override string About => "a new rank";

    protected override void Show(WindowsManager windows) => windows.ChangeToLevelUpPanel(6, 1450, 0, null);
}

public sealed class PanelBonus : RewardPanels
{
    public override string About => "coins for a video that was watched";

    protected override void Show(WindowsManager windows) => windows.ShowBonusPanel(6, 50, 0, null);
}

public sealed class PanelRanks : RewardPanels
{
    public override string About => "how far it is to the next rank";

    protected override void Show(WindowsManager windows)
    {
        windows.ChangeTo(windows.m_ConfigJoyPanel, saveHistory: true);
        windows.ChangeToNextLevelPanel();
    }
}

public sealed class PanelCareer : RewardPanels
{
    public override string About => "all ranks on one line";

    protected override void Show(WindowsManager windows) => windows.ChangeTo(windows.m_PerfilPanel, saveHistory: true);
}

public sealed class PanelUser : RewardPanels
{
    public override string About => "who plays";

    protected override void Show(WindowsManager windows) => windows.ChangeToUsePanel();
}

public class PanelUserSignedIn : RewardPanels
{
    /// <summary>
    /// The position in this list decides a friend's score, kills and coins, and the last entry is
    /// the account that gets signed in. Adding a name at the end therefore changes who is signed
    /// in.
    /// </summary>
    private static readonly string[] friends = ["Otto", "Mira", "Kai the Unstoppable Bulldozer", "Ines", "Bruno", "Valentina"];

    public override string About => "who plays, for somebody with an account";

    /// <summary>
    /// The order matters: the backend starts first, then the friends get their profiles, then the
    /// account is put into the start options, and only then is the SocialManager added that reports
    /// the login.
    /// </summary>
    protected override void Show(WindowsManager windows)
    {
        CloudBackend.Start();
        foreach (var (index, friend) in friends.Index())
            Play(friend, index);
        // Passes the account as if it came from the command line. It is the friend whom Play
        // selected last, so the selected profile and the account agree.
        StartOptions.Read(["-account", friends[^1]]);
        // The panel opens from the login event and not from Show itself, so nothing appears until
        // the login has been reported.
        new SceneObject("Accounts").Add<SocialManager>().OnChangeLogin += () => ShowSignedIn(windows);
    }

    /// <summary>
    /// Derived panels override this to open another window after the login; they keep the friends
    /// and the account.
    /// </summary>
    protected virtual void ShowSignedIn(WindowsManager windows) => windows.ChangeToUsePanel();

    /// <summary>Gives a friend a profile on this device.</summary>
    private static void Play(string friend, int index)
    {
        // The friend has to be selected before GetPlayerData is asked for the profile, because the
        // result is used without a check for null.
        var data = PlayerDataManager.Instance!;
        data.selectCurrentPlayer(friend, "");
        data.PlayerName = friend;
        var player = data.GetPlayerData(friend)!;
        // Grows with the square of the index, so that the friends differ clearly: 40 for the
        // first, 47 for the second and 215 for the sixth.
        player.scoreKilled = 40 + index * index * 7;
        // Coins repeat in the pattern 2,400, 4,800, 7,200, while the score falls from 91,400 to
        // 26,400 for the sixth friend. The score stays positive up to index 7, where it is 400; a
        // ninth friend would get -12,600, which wraps around in the cast to uint.
        data.AddCurrencyAndScore(player, 2_400 * (index % 3 + 1), (uint)(91_400 - 13_000 * index), "Round_M", friend, autoSave: false);
    }
}

public sealed class PanelLeaderboards : PanelUserSignedIn
{
    public override string About => "the best players of a device";

    protected override void ShowSignedIn(WindowsManager windows) => windows.ShowLeaderboards();
}

public sealed class PanelAchievements : PanelUserSignedIn
{
    public override string About => "what a player has reached";

    protected override void ShowSignedIn(WindowsManager windows) => SocialManager.Instance!.ShowAchievementsUI();
}

public class PanelBoxes : PanelExhibit
{
    public override string About => "a row of crates, one of which may be opened";

    /// <summary>
    /// The kind of crate, which Open passes on as a number. Override it to show the same row in
    /// another material.
    /// </summary>
    protected virtual MaterialEnum Material => MaterialEnum.wood;

    protected override void Open(WindowsManager windows)
    {
        // The layers are defined before any object of this exhibit is made.
        Foundation.GameLayers.Define();
        // The catalogue is placed under an inactive object, because it is only needed as the
        // source from which the reward tables are read.
        new SceneObject("Settings").Add(new GameSettings
        {
            bonusList = Bonuses.All,
            dailyRewards = BoxTables.Read(GameCatalogue.Place(new SceneObject("Catalogue", active: false))),
        });
        windows.ChangeToDailyReward((int)Material, showVideoReward: false);
    }
}

public sealed class PanelBoxesSteel : PanelBoxes
{
    protected override MaterialEnum Material => MaterialEnum.steel;
}

public class PanelBoxBursts : PanelBoxes
{
    public override string About => "a crate that has just burst, with what was in it";

    /// <summary>
    /// The click comes after 0.5 seconds, which leaves about 1.9 seconds for the crate to burst.
    /// </summary>
    public override float SecondsBeforePicture => 2.4f;

    protected override void Open(WindowsManager windows)
    {
        // The base opens the window first; before that there is no daily reward panel to take the
        // crates from.
        base.Open(windows);
        var boxes = windows.m_DailyReward!.Object.Require<UIDailyReward>();
        // Fixes the content of the second crate, so that the picture doesn't depend on what was
        // drawn. The click below must use the same index, 1.
        boxes.m_itemDailyRewards[1].SetRewardItem(new Reward(RewardType.Vehicle, "rhino", 1));
        Foundation.KvQueueRunner.ExecuteAfterTime(0.5f, () => boxes.OnClickReward(1));
    }
}

public sealed class PanelBoxesOpen : PanelBoxBursts
{
    public override string About => "all crates, open";

    /// <summary>
    /// The click is inherited and still opens the second crate only at 0.5 seconds; the later
    /// picture shows what the panel does about 5 seconds after it.
    /// </summary>
    public override float SecondsBeforePicture => 5.5f;
}

public sealed class PanelSavedGames : PanelUserSignedIn
{
    public override string About => "games that were saved, with pictures of them";

    /// <summary>
    /// Both games are saved before the list is asked for, so that it has entries to show. Each gets
    /// its own content, a single byte, and the callbacks ignore the results.
    /// </summary>
    protected override void ShowSignedIn(WindowsManager windows)
    {
        // The saved games get pictures of the current screen.
        new GPGGameSave().SaveToCloud("harbour", "The harbour at night", TimeSpan.FromMinutes(95),
            static _ => [1], static _ => { });
        new GPGGameSave().SaveToCloud("hills", "Over the hills", TimeSpan.FromMinutes(12), static _ => [2], static _ => { });
        UISavedGames.Ask(Strings.SaveGameProgess, canChange: true, static _ => { });
    }
}

public sealed class PanelPlacard : RewardPanels
{
    public override string About => "what is shown where there are no videos";

    /// <summary>
    /// Opens the placard directly and has no use for the windows manager; the answer is ignored.
    /// </summary>
    protected override void Show(WindowsManager windows) => Content.Panels.Rewards.PlacardPanel.Open(6, static _ => { });
}
