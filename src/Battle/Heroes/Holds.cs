using static Varno.Battle.PerBuffManager.BUFF_TYPE;

namespace Varno.Battle;

/// <summary>What others do to a hero's will: stuns, bans, and foes that hold him. Whoever begins it must end it.</summary>
public sealed class Holds(VarnoCharacter hero)
{
    private int _stuns;

    /// <summary>How many effects nail him to the spot.</summary>
    public int NoMoves { get; private set; }
    public bool IsStun => _stuns > 0;
    /// <summary>A stun and fear both take his keys away, and whatever ends first doesn't give them back.</summary>
    internal bool HaveKeys => IsStun || hero.selfBuffManager.CheckHasEffect(DEBUFF_SCARE);

    internal void Forget()
    {
        _stuns = NoMoves = 0;
        ShowDaze();
    }

    /// <summary>Some have other eyes while they are dazed: a node "Dazed" of their model.</summary>
    private void ShowDaze()
    {
        if (hero.Transform.FindDeep("Dazed") is not { } dazed || dazed.SceneObject.IsOn == IsStun) return;
        dazed.SceneObject.IsOn = IsStun;
        if (hero.Transform.FindDeep("Eyes") is { } eyes) eyes.SceneObject.IsOn = !IsStun;
    }

    internal void Stun(bool on)
    {
        _stuns = Math.Max(0, _stuns + (on ? 1 : -1));
        ShowDaze();
        if (on)
        {
            hero.InitImportantVar();
            hero.SetStatus(MainStatus.HURT, SubStatus.HURT_BEGIN);
            hero.LockControl();
        }
        else if (_stuns == 0)
        {
            hero.InitImportantVar();
            if (!hero.IsDead()) hero.SetStatus(MainStatus.FALL, SubStatus.FALL);
        }
    }

    internal void Nail(bool on)
    {
        NoMoves = Math.Max(0, NoMoves + (on ? 1 : -1));
        // A stun holds him already, keys and all.
        if (!on || IsStun) return;
        hero.InitImportantVar();
        hero.StopPlayer();
    }

    /// <summary>A ban goes only with the last debuff that holds it.</summary>
    internal bool Stays(bool on, PerBuffManager.BUFF_TYPE debuff) => on || hero.selfBuffManager.CheckHasEffect(debuff);

    internal void BanAutoAim(bool on)
    {
        hero.BanAutoAim = Stays(on, DEBUFF_BAN_AUTO_AIM);
        hero.PlayerAutoAimSystem?.SetEnable(!hero.BanAutoAim && hero.PlayerSetting.AutoAim != 0);
    }
}
