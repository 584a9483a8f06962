using Ironvale.Net;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.Profile.Saving;
using Ironvale.UI.Framework;

namespace Ironvale.Garage.Rewards;

/// <summary>
/// Takes the opened reward box away from the player, and gives the reward. If the box can't be taken, there is no reward.
/// </summary>
public sealed partial class UIDailyReward
{
    // Whether the player's boxes are counted on the master server, because other devices may open them too. A player without a name
    // there has only this device.
    private static bool HasCloud => PlayersLink.ToMaster is not null && MasterLink.User is { Name.Length: > 0 };

    private static bool IsConnected => NetworkUtil.hasConnection() && FireBaseSaver.s_instance is { connected: true };

    private void Grant(Reward reward, Action burst)
    {
        if (HasCloud)
        {
            WindowsManager.Instance!.ShowWait();
            // The panel may be closed before the cloud has answered, so the routine runs on another object.
            WindowsManager.Instance.StartRoutine(TakeFromCloud(reward, burst));
            return;
        }
        Take(PlayerDataManager.Instance!);
        SaveItem(reward, PlayerDataManager.Instance!.CurrentUserID, burst);
    }

    private void Take(PlayerDataManager player)
    {
        var transactionId = Guid.NewGuid().ToString();
        switch (materialEnum)
        {
            case MaterialEnum.steel:
                player.addSteelBox(-1, GameConsts.k_souceDailyReward, transactionId, pAutoSave: false);
                break;
            case MaterialEnum.iron:
                player.addIronBox(-1, GameConsts.k_souceDailyReward, transactionId, pAutoSave: false);
                break;
            default:
                player.addWoodBox(-1, GameConsts.k_souceDailyReward, transactionId, pAutoSave: false);
                break;
        }
    }

    private IEnumerator<Wait?> TakeFromCloud(Reward reward, Action burst)
    {
        var opener = PlayerDataManager.Instance!.CurrentUserID;
        var taking = FireBaseSaver.s_instance!.DecBoxAsync(materialEnum, 1);
        while (!taking.IsCompleted)
            yield return null;
        WindowsManager.Instance!.CloseWait();
        if (FireBaseSaver.LogTaskCompletion(taking, "DecBoxAsync") && taking.Result)
        {
            SaveItem(reward, opener, burst);
            yield break;
        }
        if (IsRunning)
            WindowsManager.Instance.GoBackWindow(keepModalMsgs: true);
        WindowsManager.Instance.ShowMessage(Strings.GetValue("daily.ErrorReward"));
    }

    private void SaveItem(Reward reward, string opener, Action burst)
    {
        var player = PlayerDataManager.Instance!;
        player.ChangeAs(opener, () => DailyRewards.SaveReward(reward, GameConsts.k_souceBoxReward, autoSave: false));
        player.SaveDataAsync();
        RewardByTime.ScheduleEvent();
        if (!IsRunning)
            return;
        burst();
        StartRoutine(BurstOthers());
    }
}
