# A web server for this machine, which tells its address and knows files only: perl .ci/serve.pl FOLDER
use strict;
use IO::Socket::INET;

my $server = IO::Socket::INET->new(LocalAddr => '127.0.0.1', Listen => 5) or die "No server: $!";
$| = 1;
print 'http://127.0.0.1:', $server->sockport, "\n";
while (my $client = $server->accept) {
  my ($path) = <$client> =~ m{^GET /(\S+)};
  while (<$client> =~ /\S/) {}
  if (open my $file, '<:raw', "$ARGV[0]/$path") {
    print $client "HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n", do { local $/; <$file> };
  } else {
    print $client "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\nConnection: close\r\n\r\n";
  }
}
