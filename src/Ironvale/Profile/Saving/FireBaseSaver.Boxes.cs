using System.Text.Json.Nodes;
using Ironvale.Players;

namespace Ironvale.Profile.Saving;

public sealed partial class FireBaseSaver
{
    /// <summary>
    /// Takes prize boxes out of the cloud, then out of the player's profile, so that no box can be opened on two devices. The
    /// profile is changed even if the player has signed out meanwhile. Returns false if the boxes can't be taken, for example
    /// because there are too few. The caller saves the profile.
    /// </summary>
    public Task<bool> DecBoxAsync(MaterialEnum type, int count)
    {
        var id = m_userID;
        // Right after a sign-in, the current profile may still be that of the previous player.
        if (!databaseReady || m_data!.playerDataStore.UserID != id)
            return Task.FromResult(false);
        var name = type switch { MaterialEnum.wood => "WoodBox", MaterialEnum.iron => "IronBox", _ => "SteelBox" };
        var isTaken = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        var change = CloudStore.Database!.Change($"{referenceUsers}/DataStoreItem/{name}", held => (int?)held >= count
            ? JsonValue.Create((int)held! - count)
            : throw new OperationCanceledException($"{count} boxes are asked for, and there are {held ?? 0}."));
        Then(
            change,
            "RunTransaction Dec Box",
            _ => isTaken.SetResult(TakeBoxes(id, type, count)),
            () => isTaken.SetResult(false));
        return isTaken.Task;
    }

    private bool TakeBoxes(string id, MaterialEnum type, int count)
    {
        if (m_data!.GetPlayerDataStore(id) is not { } player)
            return false;
        // The cloud's number isn't copied, because it may leave out boxes of this profile that were not sent there yet.
        player.SetCountBox(type, Math.Max(0, player.GetCountBox(type) - count));
        player.coinsTransactions.Add(Transactions.OfBoxes(type, -count) with
        {
            transactionID = Guid.NewGuid().ToString(),
            dateTime = Transactions.GenerateDateTime(),
            source = GameConsts.k_souceDailyReward,
            isNew = true,
        });
        TimeEventManager.PostNotification(GameConsts.k_EVENT_REWARD_CHANGE);
        return true;
    }
}
