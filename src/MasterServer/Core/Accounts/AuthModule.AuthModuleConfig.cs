namespace Ironvale.MasterServer.Core.Accounts;

public partial class AuthModule
{
    /// <summary>The rules for new usernames. Case is ignored; the lists must be in lower case.</summary>
    public sealed class AuthModuleConfig
    {
        public List<string> ForbiddenUsernames { get; init; } = [];

        public List<string> ForbiddenWordsInUsernames { get; init; } = [];

        public int UsernameMaxChars { get; init; } = 12;

        public int UsernameMinChars { get; init; } = 3;
    }
}
