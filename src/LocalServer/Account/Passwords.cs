using System.Security.Cryptography;
using System.Text;

namespace Varno.LocalServer.Account;

/// <summary>What is kept of a password.</summary>
internal sealed record Secret(byte[] Salt, byte[] Hash);

/// <summary>Makes it slow to guess passwords. They are reckoned one at a time, since each takes a core for a while, and far from whatever others wait for.</summary>
internal sealed class Passwords(TimeProvider clock)
{
    public const int Shortest = 8, Longest = 100;

    private const int Rounds = 600_000, Size = 32, MostTries = 5;
    /// <summary>Tries that all of one kind have at once, and get back at one a second.</summary>
    private const double Spare = 10;
    private static readonly TimeSpan Rest = TimeSpan.FromMinutes(15);
    private static readonly Secret Nobody = new(new byte[Size], new byte[Size]);

    private readonly Lock _reckoning = new(), _counting = new();
    private readonly Dictionary<string, (int Count, long Since)> _tries = [];
    /// <summary>Whoever tries names that lead to nobody takes nothing from those who know one.</summary>
    private readonly Budget _forKnown = new(clock), _forUnknown = new(clock);

    private sealed class Budget(TimeProvider clock)
    {
        private double _spare = Spare;
        private long _last = clock.GetTimestamp();

        public bool Take()
        {
            _spare = Math.Min(Spare, _spare + Math.Max(0, clock.GetElapsedTime(_last).TotalSeconds));
            _last = clock.GetTimestamp();
            if (_spare < 1) return false;
            _spare--;
            return true;
        }
    }

    /// <summary>None when too many want something at once.</summary>
    public Secret? Keep(string password)
    {
        if (!Take(_forKnown)) return null;
        byte[] salt = RandomNumberGenerator.GetBytes(Size);
        return new(salt, Reckon(password, salt));
    }

    /// <summary>Whether the password is right. After some wrong ones what they were for rests, and then the right one is wrong, too. Nobody can tell that from a name that doesn't exist: it takes as long.</summary>
    /// <param name="what">To what the password is to lead.</param>
    public bool IsRight(string what, string password, Secret? known)
    {
        if (!Take(known is null ? _forUnknown : _forKnown)) return false;
        bool mayTry = Count(what), fits = CryptographicOperations.FixedTimeEquals(Reckon(password, (known ?? Nobody).Salt), (known ?? Nobody).Hash);
        if (!mayTry || !fits || known is null) return false;
        lock (_counting) _tries.Remove(what);
        return true;
    }

    /// <summary>Counts before the answer is known: whoever asks a hundred times at once has no more tries than others.</summary>
    private bool Count(string what)
    {
        lock (_counting)
        {
            // All together have too few tries for this to grow.
            foreach ((string old, (_, long since)) in _tries)
                if (clock.GetElapsedTime(since) > Rest) _tries.Remove(old);
            (int count, long last) = _tries.GetValueOrDefault(what);
            if (count == MostTries) return false;
            _tries[what] = (count + 1, clock.GetTimestamp());
            return true;
        }
    }

    private bool Take(Budget budget)
    {
        lock (_counting) return budget.Take();
    }

    private byte[] Reckon(string password, byte[] salt)
    {
        lock (_reckoning) return Rfc2898DeriveBytes.Pbkdf2(password.Normalize(NormalizationForm.FormC), salt, Rounds, HashAlgorithmName.SHA256, Size);
    }
}
