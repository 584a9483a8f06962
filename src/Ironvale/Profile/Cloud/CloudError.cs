namespace Ironvale.Profile.Cloud;

/// <summary>The reason why the cloud refused a request. The numbers must not change.</summary>
public enum CloudError
{
    None = 0,
    PermissionDenied = 1,
    WrongPassword = 2,
    EmailAlreadyInUse = 8,
    CredentialAlreadyInUse = 10,
    UserNotFound = 14,
}
