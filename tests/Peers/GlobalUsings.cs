// What a peer and the network between them tell each other: a kind, the link's number there, a packet or an address, and
// a port, an error or a time. Peers share no types but the runtime's own, so it is a tuple of those.
global using Mailbox = System.Collections.Generic.Queue<(string Kind, int Link, byte[] Packet, string Address, int Number)>;
global using Signal = (string Kind, int Link, byte[] Packet, string Address, int Number);
