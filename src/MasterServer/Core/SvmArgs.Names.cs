/*
 * Holds the exact text of the options, leading dash included, for the SvmArgs constructor and for
 * code that starts other processes. The constructor looks for an argument equal to the text, case
 * included, so a changed name no longer matches existing command lines.
 */
namespace Ironvale.MasterServer.Core;

public sealed partial class SvmArgs
{
    /// <summary>The names of the command-line options, which are also used to start other processes.</summary>
    public sealed class SvmArgNames
    {
        public string StartMaster => "-svmStartMaster";

        public string StartSpawner => "-svmStartSpawner";

        public string MasterPort => "-svmMasterPort";

        public string MasterIp => "-svmMasterIp";

        public string MachineIp => "-svmMachineIp";

        public string Region => "-svmRegion";

        /// <summary>
        /// Only its presence counts: an argument after it, even "false", doesn't turn it off.
        /// </summary>
        public string DestroyUi => "-svmDestroyUi";

        public string SpawnId => "-svmSpawnId";

        public string AssignedPort => "-svmAssignedPort";

        public string SpawnCode => "-svmSpawnCode";

        public string ExecutablePath => "-svmExe";

        public string DontSpawnInBatchmode => "-svmDontSpawnInBatchmode";

        public string MaxProcesses => "-svmMaxProcesses";

        public string LoadScene => "-svmLoadScene";

        public string DbConnectionString => "-svmDbConnectionString";

        public string LobbyId => "-svmLobbyId";

        public string WebGl => "-svmWebgl";
    }
}
