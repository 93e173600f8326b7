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
    /// <summary>Whoever tries names that lead nowhere, or goes on with one that rests, takes nothing from all others, and neither does whoever makes up passwords.</summary>
    private readonly Budget _forNew = new(clock), _forKnown = new(clock), _forRest = new(clock);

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
        lock (_counting)
            if (!_forNew.Take()) return null;
        byte[] salt = RandomNumberGenerator.GetBytes(Size);
        return new(salt, Reckon(password, salt));
    }

    /// <summary>Whether the password is right. After some tries what they were for rests, and then the right one is wrong, too. Nobody can tell that from a name that doesn't exist: it takes as long.</summary>
    /// <param name="what">What is to lead to somebody with this password.</param>
    public bool IsRight(string what, string password, Secret? known)
    {
        bool mayTry;
        lock (_counting)
        {
            mayTry = known is not null && CountOf(what) < MostTries;
            if (!(mayTry ? _forKnown : _forRest).Take()) return false;
            // Now, and not when the answer is known: whoever asks a hundred times at once has no more tries than others.
            if (mayTry) _tries[what] = (CountOf(what) + 1, clock.GetTimestamp());
        }
        return CryptographicOperations.FixedTimeEquals(Reckon(password, (known ?? Nobody).Salt), (known ?? Nobody).Hash) && mayTry;
    }

    private int CountOf(string what)
    {
        // There are never many: they come out of the budget.
        foreach ((string old, (_, long since)) in _tries)
            if (clock.GetElapsedTime(since) > Rest) _tries.Remove(old);
        return _tries.GetValueOrDefault(what).Count;
    }

    private byte[] Reckon(string password, byte[] salt)
    {
        lock (_reckoning) return Rfc2898DeriveBytes.Pbkdf2(password.Normalize(NormalizationForm.FormC), salt, Rounds, HashAlgorithmName.SHA256, Size);
    }
}
