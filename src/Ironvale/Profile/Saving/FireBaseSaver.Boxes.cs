namespace Ironvale.Profile.Saving;

public sealed partial class FireBaseSaver
{
    // Real seconds for which the player waits for the master server's answer.
    private const double k_secondsToOpen = 30;

    private OpenedBox? m_box;

    /// <summary>
    /// Takes prize boxes away from the player on the master server, and then here, so that no box can be opened on two devices. The
    /// profile is changed even if the player has signed out meanwhile. Returns false if the boxes can't be taken, for example
    /// because there are too few. The caller saves the profile.
    /// </summary>
    public Task<bool> DecBoxAsync(MaterialEnum type, int count)
    {
        if (!databaseReady || !Belongs || m_box is not null)
            return Task.FromResult(false);
        m_box = new OpenedBox(m_data!.playerDataStore, type, count);
        return m_box.Taken.Task;
    }

    private IEnumerable<Wait> TakeBox(OpenedBox box)
    {
        var player = box.Player;
        // After a lost answer, the box may be taken already.
        if (!box.IsIn(player) && !box.Taken.Task.IsCompleted && player == m_data!.playerDataStore
            && player.GetCountBox(box.Type) >= box.Count)
        {
            var copy = m_data.Copy();
            box.TakeFrom(copy.playerDataStore);
            var isSaved = false;
            foreach (var step in Upload(copy, saved => isSaved = saved))
                yield return step;
            if (!isSaved)
                yield break;
            box.TakeFrom(player);
        }
        m_box = null;
        // The player may have waited in vain, and got nothing for the box.
        if (!box.Taken.TrySetResult(box.IsIn(player)) && box.IsIn(player))
            new OpenedBox(player, box.Type, -box.Count).TakeFrom(player);
        TimeEventManager.PostNotification(GameConsts.k_EVENT_REWARD_CHANGE);
    }

    /// <summary>Boxes that the player is opening.</summary>
    private sealed class OpenedBox(DataStoreItem player, MaterialEnum type, int count)
    {
        private readonly Transactions m_entry = Transactions.OfBoxes(type, -count) with
        {
            transactionID = Guid.NewGuid().ToString(),
            dateTime = Transactions.GenerateDateTime(),
            source = GameConsts.k_souceDailyReward,
            isNew = true,
        };

        private readonly double m_end = Clock.RealTime + k_secondsToOpen;

        public DataStoreItem Player => player;

        public MaterialEnum Type => type;

        public int Count => count;

        /// <summary>Whether the boxes were taken. The player waits for it.</summary>
        public TaskCompletionSource<bool> Taken { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);

        public bool IsLate => Clock.RealTime > m_end;

        public bool IsIn(DataStoreItem profile) =>
            profile.coinsTransactions.Exists(entry => entry.transactionID == m_entry.transactionID);

        public void TakeFrom(DataStoreItem profile)
        {
            profile.SetCountBox(type, Math.Max(0, profile.GetCountBox(type) - count));
            profile.coinsTransactions.Add(m_entry);
        }
    }
}
