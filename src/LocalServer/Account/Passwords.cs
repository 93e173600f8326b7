using System.Security.Cryptography;
using System.Text;

namespace Varno.LocalServer.Account;

/// <summary>What is kept of a password.</summary>
internal sealed record Secret(byte[] Salt, byte[] Hash);

/// <summary>Makes it slow to guess passwords. They are reckoned one at a time, since each takes a core for a while, and far from whatever others wait for.</summary>
internal sealed class Passwords(TimeProvider clock, int rounds)
{
    public const int Shortest = 8, Longest = 100, Rounds = 600_000;

    private const int Size = 32, MostTries = 5;
    /// <summary>Tries that all of one kind have at once, and get back at one a second.</summary>
    private const double Spare = 10;
    private static readonly TimeSpan Rest = TimeSpan.FromMinutes(15), Day = TimeSpan.FromDays(1);
    private static readonly Secret Nobody = new(new byte[Size], new byte[Size]);

    private readonly Lock _reckoning = new(), _counting = new();
    /// <summary>How often something was tried since it has rested, and since it has rested for a day.</summary>
    private readonly Dictionary<string, (int Count, int Today, long Since)> _tries = [];
    /// <summary>
    /// Whoever tries names that lead nowhere, or goes on with one that rests, takes nothing from all others, and neither does whoever makes up passwords.
    /// Nor does somebody who goes on all day with many accounts of his own: the first tries of a day are for those who seldom need any.
    /// </summary>
    private readonly Budget _forNew = new(clock, Spare), _forFirst = new(clock, Spare), _forKnown = new(clock, Spare), _forRest = new(clock, Spare);

    /// <summary>None when too many want something at once.</summary>
    /// <param name="replaces">He has just told the old one, which was a try.</param>
    public Secret? Keep(string password, bool replaces)
    {
        lock (_counting)
            if (!replaces && !_forNew.Take()) return null;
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
            (int count, int today) = TriesOf(what);
            mayTry = known is not null && count < MostTries;
            if (!(!mayTry ? _forRest : today < MostTries ? _forFirst : _forKnown).Take()) return false;
            // Now, and not when the answer is known: whoever asks a hundred times at once has no more tries than others.
            if (mayTry) _tries[what] = (count + 1, today + 1, clock.GetTimestamp());
        }
        return CryptographicOperations.FixedTimeEquals(Reckon(password, (known ?? Nobody).Salt), (known ?? Nobody).Hash) && mayTry;
    }

    private (int Count, int Today) TriesOf(string what)
    {
        // There are never too many: they come out of the budgets.
        foreach ((string old, (_, _, long since)) in _tries)
            if (clock.GetElapsedTime(since) > Day) _tries.Remove(old);
        return _tries.TryGetValue(what, out var known) ? (clock.GetElapsedTime(known.Since) > Rest ? 0 : known.Count, known.Today) : (0, 0);
    }

    private byte[] Reckon(string password, byte[] salt)
    {
        lock (_reckoning) return Rfc2898DeriveBytes.Pbkdf2(password.Normalize(NormalizationForm.FormC), salt, rounds, HashAlgorithmName.SHA256, Size);
    }
}
