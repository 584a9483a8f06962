namespace Ironvale.Profile.Saving;

/// <summary>Keeps the players' data somewhere that outlives the program.</summary>
public interface IDataSaver
{
    /// <summary>Called on a worker thread with a copy that nobody changes, one save after the other.</summary>
    void Save(DataStore store);

    /// <summary>Fills the store; false when nothing was saved or nothing of it can be read.</summary>
    bool Load(DataStore store);

    void Delete();

    /// <summary>Whether the players' data can be kept in the cloud now.</summary>
    bool databaseReady { get; }

    /// <summary>Whether the cloud answers.</summary>
    bool connected { get; }

    bool cacheSave { get; }

    /// <summary>Whether the cloud's copy is being fetched, so that what the player sees may change.</summary>
    bool inGetRemoteData { get; }
}
