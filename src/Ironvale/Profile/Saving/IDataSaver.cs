namespace Ironvale.Profile.Saving;

/// <summary>Saves and loads the players' data.</summary>
public interface IDataSaver
{
    /// <summary>
    /// Saves the data. Called on a worker thread, never twice at the same time, with a copy that doesn't change.
    /// </summary>
    void Save(DataStore store);

    /// <summary>Fills the store. Returns false if nothing was saved or nothing can be read.</summary>
    bool Load(DataStore store);

    void Delete();

    /// <summary>Whether a user is signed in to the cloud.</summary>
    bool databaseReady { get; }

    /// <summary>Whether the cloud can be reached.</summary>
    bool connected { get; }

    bool cacheSave { get; }

    /// <summary>Whether the cloud's data is being loaded, so that the displayed data may still change.</summary>
    bool inGetRemoteData { get; }

    /// <summary>What to tell the player after <see cref="Load"/> couldn't read the last save; null if all went well.</summary>
    UnreadSave? unreadSave { get; }
}
