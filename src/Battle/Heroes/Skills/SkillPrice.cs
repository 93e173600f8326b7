namespace Varno.Battle;

/// <summary>What a hero's skills cost: each use once, and one that costs nothing yet when the step that it has opened closes. His passive skills hear of each use.</summary>
internal sealed class SkillPrice(VarnoCharacter hero)
{
    /// <summary>The slots that owe their price until what they have opened is closed.</summary>
    private readonly bool[] _owes = new bool[2];
    private bool _isSpent, _isPaid, _isTold;

    private WeaponStruct Running => hero.Slots.GetCurrentSkillObj();

    public bool IsOwed(int slot) => _owes[slot];
    public void Forgive(int slot) => _owes[slot] = false;

    /// <summary>A skill begins.</summary>
    public void Begin() => (_isSpent, _isPaid, _isTold) = (false, false, false);

    /// <summary>For the running skill, once.</summary>
    public void Pay()
    {
        if (_isPaid) return;
        _isPaid = true;
        Spend();
        Tell();
    }

    /// <summary>The running skill's use is gone, whatever comes of it. Its passive skills hear of that only when he pays.</summary>
    public void Spend()
    {
        if (_isSpent) return;
        _isSpent = true;
        _owes[hero.CurrentActiveSkill] = false;
        WeaponStruct slot = Running;
        if ((MagazineType)slot.BulletData!.n_MAGAZINE_TYPE == MagazineType.MEASURE) VarnoBattleUtility.UpdateSkillMeasure(hero, slot);
        else VarnoBattleUtility.UpdateSkillCD(slot);
    }

    /// <summary>The same for a skill that runs no motion.</summary>
    public void PayNow(int slot)
    {
        TellNow(slot);
        VarnoBattleUtility.UpdateSkillCD(hero.PlayerSkills[slot]);
        _owes[slot] = false;
    }

    /// <summary>The passive skills that wait for the use of the running one act.</summary>
    public void Tell()
    {
        _isTold = true;
        if (Running is { weaponStatus: { } status } slot) hero.Passives.Use(hero.CurrentActiveSkill, status, slot.Muzzle, row: slot.Reload_index);
    }

    private void TellNow(int slot)
    {
        WeaponStruct skill = hero.PlayerSkills[slot];
        hero.Passives.Use(slot, skill.weaponStatus!, skill.Muzzle, row: skill.Reload_index);
    }

    /// <summary>A use that costs nothing yet.</summary>
    public void TellFree()
    {
        Tell();
        _owes[hero.CurrentActiveSkill] = true;
    }

    /// <summary>Whatever that row of the running skill opens is open, and its own step is closed.</summary>
    public void OpenNextStep(SKILL_TABLE row) => OpenNextStep(hero.CurrentActiveSkill, row, _isPaid);

    /// <summary>The same after a gun's shot. The passive skills have heard of that, and it was free unless its row names a price.</summary>
    public void OpenNextStepAfterShot(int slot, SKILL_TABLE row)
    {
        bool isPaid = row.n_USE_COST > 0;
        if (isPaid) _owes[slot] = false;
        _isTold = true;
        OpenNextStep(slot, row, isPaid);
    }

    /// <summary>The same for what he does in passing: the last step pays.</summary>
    public void OpenNextStepInPassing(int slot, SKILL_TABLE row)
    {
        bool isPaid = row.n_COMBO_SKILL == 0;
        if (isPaid) PayNow(slot);
        else TellNow(slot);
        _isTold = true;
        OpenNextStep(slot, row, isPaid);
    }

    private void OpenNextStep(int slot, SKILL_TABLE row, bool isPaid)
    {
        if (!isPaid && !_isTold) Tell();
        bool opens = row.n_COMBO_SKILL != 0;
        // One step gives way to the next: nothing is over yet.
        if (opens) _owes[slot] = false;
        hero.Passives.RemoveComboSkillBuff(row.n_ID);
        hero.Passives.TriggerComboSkillBuff(row.n_ID);
        if (opens) _owes[slot] = !isPaid;
    }

    /// <summary>No step of a slot is open any more. Whoever has used the last one has paid with it.</summary>
    public void Close(int slot)
    {
        if (!_owes[slot]) return;
        _owes[slot] = false;
        VarnoBattleUtility.UpdateSkillCD(hero.PlayerSkills[slot]);
    }
}
