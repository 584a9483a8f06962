// A message between a peer and the simulated network: its kind, the link's number on the peer's side, a packet or an
// address, and a port, an error or a time. Peers share only the runtime's own types, so it is a tuple.
global using Mailbox = System.Collections.Generic.Queue<(string Kind, int Link, byte[] Packet, string Address, int Number)>;
global using Signal = (string Kind, int Link, byte[] Packet, string Address, int Number);
