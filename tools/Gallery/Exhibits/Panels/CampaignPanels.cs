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
    // The reward for the first land.
    private const string Vehicle = "rhino";

    public override string About => "the island of the campaign";

    protected override void Open(WindowsManager windows)
    {
        Foundation.GameLayers.Define();
        GameScenes.Register();
        var levels = MapEntry.Read("Maps/singleplayer.json");
        new SceneObject("Settings").Add(new GameSettings
        {
            singlePlayerMapList = levels,
            bonusList = Bonuses.All,
        });
        var player = PlayerDataManager.Instance!;
        foreach (var (level, stars) in levels.itemList.Zip([3, 2, 3, 3, 2, 1, 3]))
            player.GetLevelData(level.itemId).objectivesAchieved = [true, stars > 1, stars > 2];
        player.AddCurrencyAndScore(12480 - player.Currency, 52_480, "Gallery", "Gallery", pAutoSave: false);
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
        base.Open(windows);
        UIPlaySinglePanel.Instance!.m_territories[5].SelectMap();
    }
}

/// <summary>A level of the campaign has just been won, with a shell that also broke the ice.</summary>
public class LevelWon : BattleWithBots
{
    private static readonly Vector3 Ice = new(16, 0.1f, 3);

    public override string About => "a level that was won, with its stars and rewards";

    public override float SecondsBeforePicture => 14.4f;

    protected static SinglePlayerRulesProcessor Rules => (SinglePlayerRulesProcessor)GameManager.Instance!.rulesProcessor!;

    protected override void Begin()
    {
        PlayerDataManager.Instance!.AddCurrencyAndScore(0, 57_400, "exhibit", "", pAutoSave: false);
        LobbyManager.Instance!.CreateSinglePlayerGame(GameSettings.Instance!.singlePlayerMapList.FindByName("RADIO_SILENCE")!);
        LobbyManager.Instance.startSinglePlay("");
    }

    /// <summary>The player destroys a guard on the ice and the last launcher.</summary>
    protected override void Continue()
    {
        var player = PlayerDataManager.Instance!;
        player.AddRoundPoints(player.CurrentUserID, 1250);
        var own = GameManager.OwnTank!.m_Instance;
        own.Position = Ice;
        own.Rotation = Rotations.FromEuler(0, 250, 0);
        var guard = GameManager.s_Vehicles.First(one => one != own);
        guard.Position = Ice + new Vector3(-5.5f, 0, 1.5f);
        Vector3[] held = [own.Position, guard.Position];
        var sheets = Scenes.FindAll<ThinIce>();
        foreach (var ice in sheets.Except(held.Select(place => sheets.MinBy(one => Vector3.Distance(one.Position, place))!))
            .OrderBy(one => Vector3.Distance(one.Position, guard.Position)).Take(3))
            ice.Object.Require<HealthCustom>().TakeDamage(500, own, Weapon.TankShell);
        guard.Require<HealthCustom>().TakeDamage(500, own, Weapon.TankShell);
        foreach (var launcher in Scenes.FindAll<TargetNpc>())
            launcher.Object.Require<HealthCustom>().TakeDamage(5000, own, Weapon.TankShell);
    }
}

/// <summary>The level of <see cref="LevelWon"/>, lost.</summary>
public class LevelLost : LevelWon
{
    public override string About => "a level that was lost";

    protected override void Continue() => Rules.ObjectiveFailed(Rules.objectives[0]);
}

public sealed class LevelLostAgain : LevelLost
{
    public override string About => "a level that was lost after it had been won";

    protected override void Begin()
    {
        PlayerDataManager.Instance!.GetLevelData("FIRST_LIGHT").objectivesAchieved = [true, true, false];
        base.Begin();
    }
}
