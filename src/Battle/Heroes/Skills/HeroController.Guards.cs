namespace Varno.Battle;

/// <summary>What stays with a hero when the skill that brought it is over: areas that go along with him, and what he holds up.</summary>
public abstract partial class HeroController
{
    private Surroundings _surroundings = null!;
    private readonly List<(int Slot, Transform Part, string Arm)> _shownOpen = [];
    private protected const int ArmLayer = 1;
    private int _guard = -1;
    private bool _isLid;

    /// <summary>What the skill of a slot opens protects him: a ride or his fall ends it, and it is paid for.</summary>
    /// <param name="isLid">He needs a hand for it: it ends as well with a stun, and when he shoots, uses his other skill or shows that he has won.</param>
    protected void Guards(int slot, bool isLid = false)
    {
        (_guard, _isLid) = (slot, isLid);
        if (isLid) FxManager.Instance.PreloadFx(Wounds.Spark);
    }

    /// <summary>A part of his model that is on only while a step of that slot is open.</summary>
    /// <param name="arm">A clip for the arm that holds it meanwhile, whatever the rest of him does.</param>
    protected void ShowsOpen(int slot, Transform? part, string arm = "")
    {
        if (part is not null) _shownOpen.Add((slot, part, arm));
    }

    /// <summary>The running skill's area stays around him and goes along, for as long as its row says. It ends sooner with the step that the row opens, or with the condition that it gives him.</summary>
    /// <param name="byLink">The area of the row that hangs on the running one.</param>
    protected void Surround(bool byLink = false)
    {
        if ((byLink ? Running.LinkOf(Row) : Row) is { } row) _surroundings.Lay(Hero.CurrentActiveSkill, row);
    }

    /// <summary>What a skill has laid around him is still there.</summary>
    protected bool IsSurrounded(int slot) => _surroundings.IsOn(slot);

    private void ShowOpen()
    {
        foreach ((int slot, Transform part, string arm) in _shownOpen)
        {
            bool isOpen = Hero.PlayerSkills[slot].Reload_index > 0;
            if (isOpen == part.SceneObject.IsOn) continue;
            part.SceneObject.IsOn = isOpen;
            Carry();
            if (arm.Length == 0) continue;
            // His gun would stick out through it.
            Hero.Meshes.PutAway(isOpen);
            if (isOpen) Hero.Animator.animator.Play(arm, ArmLayer);
            else Hero.Animator.animator.End(ArmLayer);
        }
    }

    private void TendGuards()
    {
        VarnoCharacter hero = Hero;
        if (_isLid && (hero.Keys.IsPressed(ButtonId.SHOOT) || hero.CurrentActiveSkill == 1 - _guard || _occasions.Now != Occasion.None)) LowerGuard();
        _surroundings.Tend();
    }

    private void LowerGuard()
    {
        if (_guard >= 0 && Hero.PlayerSkills[_guard] is { Reload_index: > 0 and var open } slot) Hero.Passives.RemoveComboSkillBuff(slot.FastBulletDatas[open].n_ID);
    }

    private void LoseAll()
    {
        LowerGuard();
        EndBody();
        _surroundings.Lose();
        ShowOpen();
    }

    public override void ExtraVariableInit()
    {
        if (_isLid) LowerGuard();
    }

    public override void ControlCharacterDead() => LoseAll();

    public override bool Board(RideBaseObj ride)
    {
        if (!Hero.EnterRideArmor(ride)) return false;
        HasNoHand = false;
        LoseAll();
        PutAway();
        return true;
    }

    /// <summary>In a ride no tick of his own looks after what he wears and how he stands: both go here.</summary>
    protected virtual void PutAway() { }
}
