namespace Ironvale.Players;

public enum SignInResult
{
    Success,
    UnknownName,
    WrongPassword,
    NameTaken,
    NameNotAllowed,
    PasswordTooShort,
    TooManyTries,
    NotReachable,

    /// <summary>The certificate of the master server isn't valid, so the password wasn't sent.</summary>
    NotTrusted,
}
