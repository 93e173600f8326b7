namespace Varno.Battle;

/// <summary>
/// In a duel the shooter's game says what a hit takes. Whoever is hit believes it only as far as a hero could do that who never misses: one word takes so much at most, and what comes faster waits a little, or doesn't count. How strong his rival is the server has told.
/// </summary>
public sealed class HitLimit
{
    /// <summary>Times the rival's attack: what he may take at once, and in each second after that. Equals have 18 to 30 of it as their health, so that no words of one moment take a life.</summary>
    private const int AtOnce = 12, EachSecond = 8;
    /// <summary>Seconds. What would have to wait for longer doesn't count. A fallen rival is given more time to say so.</summary>
    private const float Longest = 0.7f;
    /// <summary>Times his attack: with what he may begin a condition.</summary>
    private const int Raised = 4;

    /// <summary>Until when each rival has used up what he can do.</summary>
    private readonly Dictionary<string, double> _busy = [];
    private VarnoCharacter? _hero;
    /// <summary>What he will have lost in this life when all that was told has come to pass.</summary>
    private int _lost;

    /// <summary>Another life begins.</summary>
    internal void Forget() => _hero = null;

    /// <summary>Between two heroes of a season he is as strong as this player.</summary>
    private static int AttackOf(string rival, VarnoCharacter hero) => Math.Max(1, HeroSlots.StatusOf(StageUpdate.GetPlayerByID(rival) ?? hero).nATK);

    /// <summary>The attack with which a rival may give him a condition.</summary>
    internal static int Bound(int attack, string rival, VarnoCharacter hero) => Math.Min(attack, Raised * AttackOf(rival, hero));

    /// <summary>Takes off what no hit does, and tells for how many seconds the rest must wait; below 0 it doesn't count at all.</summary>
    public double Delay(BulletBase.DmgStack hit, string rival, VarnoCharacter hero, out bool isDoubted)
    {
        isDoubted = false;
        if (hit.nDmg <= 0) return 0;
        if (_hero != hero) (_hero, _lost) = (hero, 0);
        int known = Math.Max(_lost, hero.DmgHp), left = Math.Max(0, hero.MaxHp + hero.HealHp - known), attack = AttackOf(rival, hero), most = AtOnce * attack;
        int loses = hit.nEndHP < 1 ? left : Math.Clamp(Math.Max(0, hit.nDmgHP) - known, 0, left);
        if (loses > most)
        {
            isDoubted = true;
            (loses, hit.nDmg, hit.nDmgHP, hit.nHP, hit.nEndHP) = (most, most, known + most, left, left - most);
        }
        double now = GameTime.RealNow, until = Math.Max(_busy.GetValueOrDefault(rival), now - AtOnce / (double)EachSecond) + loses / (double)(EachSecond * attack);
        if (until - now > Longest)
        {
            isDoubted = true;
            return -1;
        }
        (_busy[rival], _lost) = (until, known + loses);
        return Math.Max(0, until - now);
    }
}
