/*
 * Shows the campaign's map panel and the ends of its levels, won or lost. The panel exhibits run
 * without a match, so they supply the settings and a player's progress themselves before opening
 * the panel. The level exhibits start the whole game through BattleWithBots: Begin prepares the
 * progress and starts one level, and Continue brings about its end. Subclasses change only the
 * earlier progress or the way the level ends.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Catalogue;
using Ironvale.Content.Maps;
using Ironvale.Content.Maps.Frostmere;
using Ironvale.Content.Scenes;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>The campaign of a player who has won some of its levels.</summary>
public class PanelCampaign : PanelExhibit
{
    // The reward for winning the last level on the campaign's first map.
    private const string Vehicle = "rhino";

    public override string About => "the island of the campaign";

    protected override void Open(WindowsManager windows)
    {
        Foundation.GameLayers.Define();
        GameScenes.Register();
        // The same list serves the settings and the progress below, so the stars belong to levels
        // that the panel knows.
        var levels = MapEntry.Read("Maps/singleplayer.json");
        new SceneObject("Settings").Add(new GameSettings
        {
            singlePlayerMapList = levels,
            bonusList = Bonuses.All,
        });
        var player = PlayerDataManager.Instance!;
        // The first seven levels count as won, and later ones keep their state. Two stars become
        // true, true, false.
        foreach (var (level, stars) in levels.itemList.Zip([3, 2, 3, 3, 2, 1, 3]))
            player.GetLevelData(level.itemId).objectivesAchieved = [true, stars > 1, stars > 2];
        // Adds only what is missing, so the currency ends at 12480: a player with 500 gets 11980.
        // The score is simply raised by its amount.
        player.AddCurrencyAndScore(12480 - player.Currency, 52_480, "Gallery", "Gallery", pAutoSave: false);
        // The level follows from the score, so this has to come after the score was added.
        player.GetPlayerData(player.CurrentUserID)!.Level = ScoreManager.CalcLevel(player.Score);
        player.SetTankUnlocked(Vehicle, pUnlock: true, "Gallery", "Gallery", pRestore: true, pAutoSave: false);
        player.SelectedTank = Vehicle;
        windows.ChangeTo(windows.m_PlaySinglePanel, saveHistory: true);
    }
}

public sealed class PanelCampaignAgain : PanelCampaign
{
    public override string About => "a level of the campaign that is won, but not with all stars";

    protected override void Open(WindowsManager windows)
    {
        // The base class fills in the progress and opens the panel first, because the next line
        // needs the panel's instance.
        base.Open(windows);
        UIPlaySinglePanel.Instance!.m_territories[5].SelectMap();
    }
}

/// <summary>The end of a level on the ice that has just been won. A guard sinks there.</summary>
public class LevelWon : BattleWithBots
{
    protected const string Level = "RADIO_SILENCE";

    /// <summary>Where the player and a guard stand, on two sheets of ice near a steamer.</summary>
    private static readonly Vector3 Place = new(16.5f, 0.1f, -8.8f);
    /// <summary>
    /// This only helps to choose the sheets to break. The guard itself is put on the nearest of
    /// them.
    /// </summary>
    private static readonly Vector3 GuardPlace = new(11, 0.1f, -4);

    public override string About => "a level that was won, with its stars and rewards";

    public override float SecondsBeforePicture => 15;

    /// <summary>
    /// The cast holds only in a level of the campaign, once its match exists.
    /// </summary>
    protected static SinglePlayerRulesProcessor Rules => (SinglePlayerRulesProcessor)GameManager.Instance!.rulesProcessor!;

    /// <summary>
    /// Starts the level directly instead of pressing "Play". The game has to be created before it
    /// is started, and the level's name must be in the list.
    /// </summary>
    protected override void Begin()
    {
        PlayerDataManager.Instance!.AddCurrencyAndScore(0, 39_032, "exhibit", "", pAutoSave: false);
        PlayerDataManager.Instance.ChangeSkin(PlayerDataManager.Instance.SelectedTank, "Dunes");
        LobbyManager.Instance!.CreateSinglePlayerGame(GameSettings.Instance!.singlePlayerMapList.FindByName(Level)!);
        LobbyManager.Instance.startSinglePlay("");
    }

    /// <summary>
    /// The player breaks the ice below a guard. When the guard has drowned, the launchers are destroyed, which wins the level.
    /// </summary>
    protected override void Continue()
    {
        var player = PlayerDataManager.Instance!;
        player.AddRoundPoints(player.CurrentUserID, 1250);
        var own = GameManager.OwnTank!.m_Instance;
        own.Position = Place;
        own.Rotation = Rotations.FromEuler(0, 270, 0);
        var guard = GameManager.s_Vehicles.First(one => one != own);
        var sheets = Scenes.FindAll<ThinIce>();
        // The sheet nearest to the player is kept out of the choice below, so that the player
        // doesn't lose the ground under the tank.
        var firm = sheets.MinBy(static ice => Vector3.Distance(ice.Position, Place));
        var broken = sheets.Where(ice => ice != firm)
            .OrderBy(static ice => Vector3.Distance(ice.Position, GuardPlace)).Take(2).ToList();
        guard.Position = broken[0].Position with { Y = 0.1f };
        guard.Rotation = Rotations.FromEuler(0, 225, 0);
        // The handler is attached before the ice breaks, so the guard's death can't be missed. It
        // destroys the launchers only then, which keeps the level from ending before the guard has
        // sunk.
        guard.Require<HealthCustom>().onDeath += (_, _) =>
        {
            foreach (var launcher in Scenes.FindAll<TargetNpc>())
                launcher.Object.Require<HealthCustom>().TakeDamage(5000, own, Weapon.TankShell);
        };
        foreach (var ice in broken)
            ice.Object.Require<HealthCustom>().TakeDamage(500, own, Weapon.TankShell);
    }
}

public sealed class CampaignWon : LevelWon
{
    public override string About => "the level that brings the last star of the campaign";

    /// <summary>
    /// Gives all stars to each level but this one, which lacks its third. The progress must be in
    /// place before the base class starts the level.
    /// </summary>
    protected override void Begin()
    {
        foreach (var level in GameSettings.Instance!.singlePlayerMapList.itemList)
            PlayerDataManager.Instance!.GetLevelData(level.itemId).objectivesAchieved = [true, true, level.itemId != Level];
        base.Begin();
    }
}

/// <summary>The same level as in <see cref="LevelWon"/>, but lost.</summary>
public class LevelLost : LevelWon
{
    public override string About => "a level that was lost";

    /// <summary>
    /// Reports the first objective as failed. The base class's Continue isn't called, so the ice
    /// and the launchers stay as they are.
    /// </summary>
    protected override void Continue() => Rules.ObjectiveFailed(Rules.objectives[0]);
}

public sealed class LevelLostAgain : LevelLost
{
    public override string About => "a level that was lost after it had been won";

    protected override void Begin()
    {
        // Records an earlier win with two stars before the level starts, so that the loss meets a
        // level already won.
        PlayerDataManager.Instance!.GetLevelData(Level).objectivesAchieved = [true, true, false];
        base.Begin();
    }
}
