using Ironvale.MasterServer.Modules.Profiles;

namespace Ironvale.MasterServer.Modules.Stores;

/// <summary>A database that stores nothing. Profiles exist only while the master server has them in memory.</summary>
public sealed class ProfilesDatabaseDummy : IProfilesDatabase
{
    public void RestoreProfile(ObservableServerProfile profile, Action doneCallback) => doneCallback();

    public void UpdateProfile(ObservableServerProfile profile, Action doneCallback) => doneCallback();
}
