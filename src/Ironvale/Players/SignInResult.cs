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
}
