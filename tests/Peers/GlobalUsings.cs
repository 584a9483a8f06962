// A message between a simulated device and the network: its kind, the link's number on the device's side, a packet or an address,
// and a port, an error or a time. It is a tuple, because each device loads its own copy of this code and has only the runtime's
// own types in common with the network.
global using Mailbox = System.Collections.Generic.Queue<(string Kind, int Link, byte[] Packet, string Address, int Number)>;
global using Signal = (string Kind, int Link, byte[] Packet, string Address, int Number);
