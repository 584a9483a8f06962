namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>The database of profiles. Each callback is called exactly once on the main thread, immediately or later.</summary>
public interface IProfilesDatabase
{
    /// <summary>Fills the profile with the stored values for its username. If there are none, it isn't changed.</summary>
    void RestoreProfile(ObservableServerProfile profile, Action doneCallback);

    void UpdateProfile(ObservableServerProfile profile, Action doneCallback);
}
