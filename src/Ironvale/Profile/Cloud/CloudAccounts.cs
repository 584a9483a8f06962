using System.Security.Cryptography;
using Ironvale.Engine.Services;
using Microsoft.Data.Sqlite;

namespace Ironvale.Profile.Cloud;

/// <summary>
/// Signs players in to the cloud. The device stays signed in when the program ends. The tasks of these methods end on any thread,
/// after <see cref="CloudBackend.User"/> has changed. If the cloud refuses a request, they fail with a
/// <see cref="CloudException"/>.
/// </summary>
public sealed class CloudAccounts
{
    private const int Rounds = 100_000;
    private const int SaltSize = 16;

    private readonly CloudFile m_file;

    internal CloudAccounts(CloudFile file) => m_file = file;

    /// <summary>
    /// Creates an account that only this installation can use until the account gets a credential, and signs in to it.
    /// </summary>
    public Task<CloudUser> SignInAnonymously() => Enter(static connection => Add(connection, credential: null));

    /// <summary>
    /// Signs in with a credential: a password, or a code from the online-games service, which isn't the game's own server. Only a
    /// code creates a missing account.
    /// </summary>
    public Task<CloudUser> SignIn(CloudCredential credential) => Enter(connection =>
    {
        if (FindOwner(connection, credential) is { } owner)
            return owner;
        return credential.IsByPassword
            ? throw new CloudException(CloudError.UserNotFound, $"There is no such {credential}.")
            : Add(connection, credential);
    });

    /// <summary>Creates an account with a password, and signs in to it.</summary>
    public Task<CloudUser> Create(string address, string password) => Enter(connection =>
        FindSecret(connection, CloudCredential.OfEmail(address, password)) is null
            ? Add(connection, CloudCredential.OfEmail(address, password))
            : throw new CloudException(CloudError.EmailAlreadyInUse, "Another account has this address."));

    /// <summary>
    /// Adds a credential to the account that is signed in, so that the player can sign in with it on any device.
    /// </summary>
    public Task<CloudUser> Link(CloudCredential credential)
    {
        var user = CloudBackend.User;
        return Enter(connection =>
        {
            if (user is null)
                throw new CloudException(CloudError.PermissionDenied, "No user is signed in.");
            if (FindSecret(connection, credential) is not null)
                throw new CloudException(
                    credential.IsByPassword ? CloudError.EmailAlreadyInUse : CloudError.CredentialAlreadyInUse,
                    $"Another player has this {credential}.");
            AddCredential(connection, credential, user.Id);
            return user.Id;
        });
    }

    /// <summary>Deletes the account that is signed in. The caller must remove its data below "/users" first.</summary>
    public async Task Delete()
    {
        if (CloudBackend.User is not { } user)
            return;
        await m_file.Do(connection => connection.Run("DELETE FROM credentials WHERE user = $1", user.Id)
            + connection.Run("DELETE FROM devices WHERE user = $1", user.Id)
            + connection.Run("DELETE FROM users WHERE id = $1", user.Id));
        await Tell(null);
    }

    /// <summary>Returns the user who was signed in when this device was last used.</summary>
    internal CloudUser? Remembered() => m_file.Do(static connection =>
        connection.Find("SELECT user FROM devices WHERE id = $1", Device.Id) is { } id ? Describe(connection, id) : null).Result;

    private async Task<CloudUser> Enter(Func<SqliteConnection, string> findUser)
    {
        var user = await m_file.Do(connection =>
        {
            var id = findUser(connection);
            connection.Run("INSERT OR REPLACE INTO devices VALUES ($1, $2)", Device.Id, id);
            return Describe(connection, id);
        });
        await Tell(user);
        return user;
    }

    private static Task Tell(CloudUser? user)
    {
        var told = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        GameLoop.Post(() =>
        {
            CloudBackend.SignIn(user);
            told.SetResult();
        });
        return told.Task;
    }

    private static CloudUser Describe(SqliteConnection connection, string id)
    {
        var provider = connection.Find("SELECT provider FROM credentials WHERE user = $1", id);
        return new CloudUser(
            id, provider is null, connection.Find("SELECT name FROM users WHERE id = $1", id) ?? "", provider ?? "");
    }

    private static string Add(SqliteConnection connection, CloudCredential? credential)
    {
        var id = Guid.NewGuid().ToString("N");
        connection.Run("INSERT INTO users VALUES ($1, '')", id);
        if (credential is not null)
            AddCredential(connection, credential, id);
        return id;
    }

    private static string? FindOwner(SqliteConnection connection, CloudCredential credential)
    {
        if (FindSecret(connection, credential) is not { } secret)
            return null;
        if (credential.IsByPassword && !IsRight(credential.Secret, secret))
            throw new CloudException(CloudError.WrongPassword, "The password is wrong.");
        return connection.Find(
            "SELECT user FROM credentials WHERE provider = $1 AND subject = $2", credential.Provider, credential.Subject);
    }

    private static string? FindSecret(SqliteConnection connection, CloudCredential credential) =>
        connection.Find(
            "SELECT secret FROM credentials WHERE provider = $1 AND subject = $2", credential.Provider, credential.Subject);

    private static void AddCredential(SqliteConnection connection, CloudCredential credential, string user) => connection.Run(
        "INSERT INTO credentials VALUES ($1, $2, $3, $4)", credential.Provider, credential.Subject,
        credential.IsByPassword ? Conceal(credential.Secret, RandomNumberGenerator.GetBytes(SaltSize)) : "", user);

    private static string Conceal(string password, byte[] salt) =>
        Convert.ToHexString([.. salt, .. Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA256, 32)]);

    private static bool IsRight(string password, string concealed) => CryptographicOperations.FixedTimeEquals(
        Convert.FromHexString(Conceal(password, Convert.FromHexString(concealed)[..SaltSize])), Convert.FromHexString(concealed));
}
