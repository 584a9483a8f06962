// A Signal is a message between a simulated device and the network, and a Mailbox is a queue of signals. The parts of a signal
// are its kind, or the error that ended a link; the link's number on the device's side, or the number of links that a new server
// accepts; a packet; an address; and a port or a time in milliseconds. A signal is a tuple, because each device loads its own
// copy of this code and has only the runtime's own types in common with the network.
global using Mailbox = System.Collections.Generic.Queue<(string Kind, int Link, byte[] Packet, string Address, int Number)>;
global using Signal = (string Kind, int Link, byte[] Packet, string Address, int Number);
