using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Catalogue;
using Ironvale.Content.Maps;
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
        player.AddCurrencyAndScore(12480 - player.Currency, 8640, "Gallery", "Gallery", pAutoSave: false);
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

/// <summary>A level of the campaign has just been won.</summary>
public class LevelWon : BattleWithBots
{
    public override string About => "a level that was won, with its stars and rewards";

    public override float SecondsBeforePicture => 14;

    protected static SinglePlayerRulesProcessor Rules => (SinglePlayerRulesProcessor)GameManager.Instance!.rulesProcessor!;

    protected override void Begin()
    {
        LobbyManager.Instance!.CreateSinglePlayerGame(GameSettings.Instance!.singlePlayerMapList.FindByName("FIRST_LIGHT")!);
        LobbyManager.Instance.startSinglePlay("");
    }

    /// <summary>The player destroys the first raider beside the own tank, which is enough here.</summary>
    protected override void Continue()
    {
        var player = PlayerDataManager.Instance!;
        player.AddRoundPoints(player.CurrentUserID, 2600);
        var own = GameManager.OwnTank!.m_Instance;
        var raider = Scenes.FindAll<TargetNpc>().MinBy(one => Vector3.Distance(one.Position, own.Position))!.Object;
        own.Position = raider.Position + new Vector3(5.5f, 0.3f, -1.5f);
        own.Rotation = Rotations.FromEuler(0, 250, 0);
        ((NpcKillLimit)Rules.objectives[0]).m_KillsForSuccess = 1;
        raider.Require<HealthCustom>().TakeDamage(500, own, Weapon.TankShell);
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
