/*
 * Gives the master server a dummy database for accounts and one for profiles where none is set,
 * when it starts or at once if it already runs.
 */
using Ironvale.MasterServer.Modules.Profiles;

namespace Ironvale.MasterServer.Modules.Stores;

/// <summary>When the master server starts, gives it databases that save nothing on disk, unless others have been set.</summary>
public sealed class DbFactoryDummy : Component
{
    public ServerBehaviour? Server { get; set; }

    protected override void OnCreated()
    {
        Server ??= Object.GetInAncestors<ServerBehaviour>();
        if (!Server.IsAlive())
        {
            Log.Error(
                "Database Factory server is not set. Make sure db factory is a child of ServerBehaviour, "
                    + "or that the Server property is set");
            return;
        }
        Server.Started += InstallStores;
        // Started may have been raised before this component subscribed, so a running server gets
        // its stores here.
        if (Server.IsRunning)
            InstallStores();
    }

    protected override void OnDestroyed()
    {
        if (Server is not null)
            Server.Started -= InstallStores;
    }

    private static void InstallStores()
    {
        var accessors = Svm.Server.DbAccessors;
        // Each kind is checked separately, so a database set earlier stays, and another start
        // keeps the accounts already in memory.
        if (accessors.GetAccessor<IAuthDatabase>() is null)
            accessors.SetAccessor<IAuthDatabase>(new AuthDatabaseDummy());
        if (accessors.GetAccessor<IProfilesDatabase>() is null)
            accessors.SetAccessor<IProfilesDatabase>(new ProfilesDatabaseDummy());
    }
}
