using Ironvale.MasterServer.Modules.Profiles;

namespace Ironvale.MasterServer.Modules.Stores;

/// <summary>Keeps nothing: a profile lasts as long as the master holds it.</summary>
public sealed class ProfilesDatabaseDummy : IProfilesDatabase
{
    public void RestoreProfile(ObservableServerProfile profile, Action doneCallback) => doneCallback();

    public void UpdateProfile(ObservableServerProfile profile, Action doneCallback) => doneCallback();
}
