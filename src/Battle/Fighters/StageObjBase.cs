namespace Varno.Battle;

/// <summary>Whatever fights or can be boarded in a stage. What a kind of fighter doesn't answer itself has the neutral answer given here.</summary>
public abstract class StageObjBase : PoolBaseObject, IAimTarget
{
    /// <summary>Every weapon and skill slot there can be.</summary>
    private const int AllSlots = 0xFFFFFF;

    /// <summary>The top of what is seen.</summary>
    public Transform? ModelTransform;
    /// <summary>One's own hero is seen before other heroes, heroes before foes, and small foes before a Warden, but for whatever holds or carries a hero: he hangs between its fingers, or sits in it, and it stands in his row.</summary>
    protected FigureRow SeenIn
    {
        get;
        set
        {
            if (value == field) return;
            field = value;
            foreach (Figure figure in SceneObject.GetAllBelow<Figure>(includeOff: true)) figure.Row = value;
        }
    }

    protected static FigureRow RowOf(VarnoCharacter hero) => hero.IsLocalPlayer ? FigureRow.Front : FigureRow.Second;

    /// <summary>By this all players know it; a hero's is his player's id.</summary>
    public string sNetSerialID = "";

    /// <summary>All that was healed and all that was lost in this life. They only grow, so news of hits may come late, twice or in another order.</summary>
    public int HealHp { get; private set; }
    /// <inheritdoc cref="HealHp"/>
    public int DmgHp { get; private set; }

    /// <summary>What its sums leave. Whatever changes it enters them; it never falls below 0.</summary>
    public int Hp
    {
        get => MaxHp + HealHp - DmgHp;
        set
        {
            int change = Math.Max(value, 0) - Hp;
            if (change > 0) HealHp += change;
            else DmgHp -= change;
        }
    }

    /// <summary>With another one it keeps the health that it has.</summary>
    public int MaxHp
    {
        get;
        set
        {
            int now = Hp;
            (field, HealHp, DmgHp) = (value, Math.Max(now - value, 0), Math.Max(value - now, 0));
        }
    }

    /// <summary>Is whole, and has neither lost nor gained anything yet.</summary>
    public void BeginLife(int health) => (MaxHp, HealHp, DmgHp) = (health, 0, 0);

    /// <summary>Takes over how it stands elsewhere.</summary>
    public void TakeHealth(int hp, int healed, int lost)
    {
        (HealHp, DmgHp) = (healed, lost);
        Hp = hp;
        UpdateHurtAction();
    }

    /// <summary>Takes over sums that another player has told, where they are ahead of its own. False when it knew all that.</summary>
    internal bool Learn(int healed, int lost)
    {
        lost = Math.Max(lost, DmgHp);
        // News of what was lost may come later than those of what was healed; but nobody has more than twice his health.
        healed = Math.Max(Math.Min(healed, lost + MaxHp), HealHp);
        if ((healed, lost) == (HealHp, DmgHp)) return false;
        (HealHp, DmgHp) = (healed, lost);
        return true;
    }

    /// <summary>It lives elsewhere with these sums: hits of which nothing was heard here count, too.</summary>
    internal void KeepUp(int healed, int lost)
    {
        if (healed >= HealHp && lost >= DmgHp && lost - healed < MaxHp && Learn(healed, lost)) UpdateHurtAction();
    }

    /// <summary>A hero whom nobody plays.</summary>
    public bool bIsNpcCpy;
    /// <summary>The parts that no hit gets through.</summary>
    public List<int>? GuardTransform;
    public RefPassiveskill? tRefPassiveskill;
    public readonly PerBuffManager selfBuffManager = new();
    /// <summary>Called once, by the next motion that has such an event.</summary>
    public Callback? tAnimationCB;

    private readonly DamageStack _hits;
    private readonly FrozenParts _frozen = new();
    private bool _activate;

    protected StageObjBase() => _hits = new(this);

    public CharacterDirection direction { get; set; } = CharacterDirection.RIGHT;
    public virtual bool IsInvincible { get; set; }

    /// <summary>Hidden fighters show no effects of their buffs either.</summary>
    public bool IsHidden
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            selfBuffManager.SwitchBuffFX(!value);
        }
    }

    // Where it is aimed at.

    /// <summary>It takes part. Nobody does while the battle is paused.</summary>
    public virtual bool Activate { get => _activate && !VarnoGameManager.Instance.IsGamePause; set => _activate = value; }
    public virtual Transform? AimTransform { get; set; }
    /// <summary>From the aim's transform, turned with the fighter.</summary>
    public virtual Vector3 AimPoint { get; set; }
    public virtual Vector3 AimPosition
    {
        get => (AimTransform?.Position ?? Vector3.Zero) + Vector3.Transform(AimPoint, Transform.LocalRotation);
        set { }
    }
    public virtual bool AllowAutoAim { get; set; }
    public bool VanishStatus { get; protected set; }
    public virtual AimTargetType AutoAimType { get; set; }
    public PerBuffManager? BuffManager { get => selfBuffManager; set { } }
    public virtual Transform? GetFXShowTrans() => AimTransform;
    public virtual Vector2 GetDamageTextPos() => new(Transform.Position.X, Transform.Position.Y);

    // What it is, and how well it fights.

    public virtual string GetSOBName() => "";
    public int GetSOBLayerMask() => 1 << SceneObject.Layer;
    public virtual bool CheckIsLocalPlayer() => false;
    public virtual bool IsAlive() => Hp > 0;
    public virtual bool CheckActStatus(int mainstatus, int substatus) => false;
    /// <summary>Nothing interrupts it.</summary>
    public virtual bool IsUnBreakX() => selfBuffManager.CheckHasEffect(PerBuffManager.BUFF_TYPE.BUFF_UNBREAK_X);
    /// <inheritdoc cref="IsUnBreakX"/>
    public virtual bool IsUnBreak() => selfBuffManager.CheckHasEffect(PerBuffManager.BUFF_TYPE.BUFF_UNBREAK);
    public virtual int GetCurrentWeapon() => 0;
    public virtual int GetCurrentWeaponCheck() => AllSlots;
    public virtual int GetDOD(int weapon) => 0;
    public virtual int GetDEF(int weapon) => 0;
    public virtual int GetReduceZorPercent(int weapon) => 0;
    public virtual int GetReduceZorDmgPercent(int weapon) => 0;
    public virtual int GetBlock() => 0;
    public virtual int GetBlockDmgPercent() => 0;

    // What happens to it.

    /// <summary>Begins an act that the deciding player has chosen.</summary>
    public virtual void UpdateStatus(int nSet, string smsg, Callback? tCB) { }
    /// <summary>The sum of its buffs has changed.</summary>
    public virtual void BuffChangeCheck() { }
    /// <summary>Takes a hit after its own rules and tells what health is left.</summary>
    public virtual int Hurt(HurtPassParam hit) => 0;

    /// <summary>Tells what health it has then. Whoever has fallen would have health, and still lie there.</summary>
    public virtual int Heal(int nHeal)
    {
        if (nHeal <= 0 || Hp < 1) return Hp;
        Hp = Math.Min(Hp + nHeal, MaxHp);
        UpdateHurtAction();
        return Hp;
    }

    /// <summary>Is pushed back, and tells how far.</summary>
    public virtual Vector3 HitBack(int BackPos, Vector3 dir) => default;
    /// <summary>Is pushed back as far as another player has worked out.</summary>
    public virtual void HitBackV3(Vector3 vHitBackNet) { }
    public virtual void SetStun(bool enable, bool bCheckOtherObj) { }
    public virtual void SetNoMove(bool enable, bool bCheckOtherObj) { }
    public virtual void SetBanWeapon(bool enable) { }
    public virtual void SetBanSkill(bool enable) { }
    public virtual void SetReverseRightAndLeft(bool enable) { }
    public virtual void SetBanAutoAim(bool enable) { }
    public virtual void PlaySE(string s_acb, string cueName, float delay = 0, bool ForceTrigger = false) { }

    private (string Cue, double At) _heard = ("", 0);

    /// <summary>For what may come many times a second, and would rattle: it is heard every half a second at most.</summary>
    public void PlaySeldom(string sheet, string cue)
    {
        const double Rests = 0.5;
        if (_heard.Cue == cue && GameTime.Now - _heard.At < Rests) return;
        _heard = (cue, GameTime.Now);
        PlaySE(sheet, cue);
    }

    /// <summary>Lets a number rise over it, unless nobody sees it.</summary>
    public void ShowDamage(int value, DamageType kind)
    {
        if (!VanishStatus) GenericEventManager.Instance.NotifyEvent(EventManager.ID.SHOW_DAMAGE, GetDamageTextPos(), value, GetSOBLayerMask(), kind);
    }

    /// <summary>Stands still in a pause, and goes on after it as it was.</summary>
    public virtual void LockAnimator(bool bLock)
    {
        if (bLock) _frozen.Freeze(SceneObject);
        else _frozen.Free();
    }

    /// <summary>An act is over for which somebody waits.</summary>
    public void CallAnimationCB()
    {
        Callback? waiting = tAnimationCB;
        tAnimationCB = null;
        waiting?.Invoke();
    }

    /// <summary>Hears of every change of its health.</summary>
    public event Action<StageObjBase>? HurtActions;
    public void UpdateHurtAction() => HurtActions?.Invoke(this);
    public void NullHurtAction() => HurtActions = null;
    public bool CheckHurtAction() => HurtActions is not null;

    // Hits that other players have worked out.

    /// <summary>How many inputs of its player it has followed.</summary>
    public virtual int GetNowRecordNO() => 0;
    public List<BulletBase.DmgStack> listDmgStack => _hits.Waiting;
    public void CheckDmgStackByRecordNO() => _hits.RunDue();
    public void CheckDmgStack(int nRecordID, int nNetID) => _hits.RunOf(nRecordID, nNetID);
    public bool RunDmgStack(BulletBase.DmgStack tDS) => _hits.Run(tDS);
    public void ClearDmgStack() => _hits.Waiting.Clear();
}
