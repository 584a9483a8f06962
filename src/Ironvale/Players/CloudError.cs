namespace Ironvale.Players;

/// <summary>The reason why the cloud refused a request. The numbers must not change.</summary>
public enum CloudError
{
    None = 0,
    PermissionDenied = 1,

    /// <summary>There is more data, or there are more requests, than the service allows.</summary>
    TooMany = 3,
    CredentialAlreadyInUse = 10,

    /// <summary>The master server can't be reached at present.</summary>
    NotReachable = 15,
}
