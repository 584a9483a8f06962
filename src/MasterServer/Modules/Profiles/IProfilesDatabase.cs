namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>Where profiles are kept. Callbacks come on the main thread, once, at once or later.</summary>
public interface IProfilesDatabase
{
    /// <summary>Fills the profile with what is stored under its username, if anything.</summary>
    void RestoreProfile(ObservableServerProfile profile, Action doneCallback);

    void UpdateProfile(ObservableServerProfile profile, Action doneCallback);
}
