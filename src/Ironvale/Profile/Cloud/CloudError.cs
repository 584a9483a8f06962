namespace Ironvale.Profile.Cloud;

/// <summary>Why the cloud refused something. The numbers are its own.</summary>
public enum CloudError
{
    None = 0,
    PermissionDenied = 1,
    WrongPassword = 2,
    EmailAlreadyInUse = 8,
    CredentialAlreadyInUse = 10,
    UserNotFound = 14,
}
