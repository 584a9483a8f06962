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
        foreach (var (i, level) in levels.itemList.FindAll(static level => level.enabled).Take(7).Index())
            PlayerDataManager.Instance!.GetLevelData(level.itemId).objectivesAchieved = [true, true, i % 2 == 0];
        windows.ChangeTo(windows.m_PlaySinglePanel, saveHistory: true);
    }
}

public sealed class PanelCampaignAgain : PanelCampaign
{
    public override string About => "a level of the campaign, chosen though it is won";

    protected override void Open(WindowsManager windows)
    {
        base.Open(windows);
        UIPlaySinglePanel.Instance!.m_territories[2].SelectMap();
    }
}

internal static class GalleryLevel
{
    public static readonly Template Rules = new("GalleryLevel", static level =>
    {
        Objective[] objectives =
        [
            level.Add(new GetToLocation { isPrimaryObjective = true, reward = new Reward(RewardType.Bonus, "GOLD", 640) }),
            level.Add(new TimedFailure { m_Timer = 180, reward = new Reward(RewardType.Bonus, "IRON_BOX", 1) }),
            level.Add(new DontTakeDamageByMine { reward = new Reward(RewardType.Bonus, "WOOD_BOX", 1) }),
        ];
        level.Add(new SinglePlayerRulesProcessor { m_Objectives = objectives });
    });
}

/// <summary>A level of the campaign has just been won.</summary>
public class LevelWon : BattleWithBots
{
    public override string About => "a level that was won, with its stars and rewards";

    public override float SecondsBeforePicture => 14;

    protected override void Begin()
    {
        var settings = GameSettings.Instance!;
        var land = settings.multiPlayerMapList.itemList.Find(static map => map.sceneName == "Frostmere")!;
        var level = new SceneItemDetail { itemId = "FROSTMERE", sceneName = land.sceneName, rulesProcessor = GalleryLevel.Rules };
        settings.singlePlayerMapList = new SceneScripObjectList([level]);
        LobbyManager.Instance!.CreateSinglePlayerGame(level);
        LobbyManager.Instance.startSinglePlay("");
    }

    protected override void Continue()
    {
        var player = PlayerDataManager.Instance!;
        player.AddRoundPoints(player.CurrentUserID, 2600);
        TimeEventManager.PostNotification(
            "EVT.ZONE_OBJECT",
            new Objective.EntersZoneArg(GameManager.s_Tanks[0].m_Instance, new SceneObject("Zone").Add<TargetZone>()));
    }
}

/// <summary>The level of <see cref="LevelWon"/>, lost.</summary>
public class LevelLost : LevelWon
{
    public override string About => "a level that was lost";

    protected override void Continue() =>
        ((SinglePlayerRulesProcessor)GameManager.Instance!.rulesProcessor!)
            .ObjectiveFailed(GameManager.Instance.rulesProcessor.Object.Require<GetToLocation>());
}

public sealed class LevelLostAgain : LevelLost
{
    public override string About => "a level that was lost after it had been won";

    protected override void Begin()
    {
        PlayerDataManager.Instance!.GetLevelData("FROSTMERE").objectivesAchieved = [true, true, false];
        base.Begin();
    }
}
