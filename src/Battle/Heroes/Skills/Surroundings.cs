namespace Varno.Battle;

/// <summary>Areas that a hero's skills have laid around him. They go along with him, and away with the step that their row opens or the condition that it gives him.</summary>
internal sealed class Surroundings(HeroController owner)
{
    /// <summary>An area, the row that it came with, and whether there was already a reason for it to last.</summary>
    private readonly record struct Around(CollideBullet Area, SKILL_TABLE Row, bool HadReason);

    private readonly Around?[] _around = new Around?[2];

    private VarnoCharacter Hero => owner.Hero;

    public bool IsOn(int slot) => _around[slot] is { Area.bIsEnd: false };

    public void Lay(int slot, SKILL_TABLE row)
    {
        if (BulletBase.Take(row) is not CollideBullet area) return;
        owner.Load(area, row, Hero.PlayerSkills[slot]);
        area.Active(Hero.Transform, Quaternion.Identity, Hero.TargetMask, follow: true);
        Disperse(slot);
        _around[slot] = new(area, row, false);
    }

    private void Disperse(int slot)
    {
        if (_around[slot] is { Area: { bIsEnd: false } area }) area.BackToPool();
        _around[slot] = null;
    }

    public void Tend()
    {
        for (int slot = 0; slot < _around.Length; slot++)
        {
            if (_around[slot] is not { } around) continue;
            bool hasReason = around.Row.n_COMBO_SKILL != 0 ? Hero.PlayerSkills[slot].Reload_index > 0 : Hero.selfBuffManager.CheckHasEffectByCONDITIONID(around.Row.n_CONDITION_ID, 0);
            if (around.Area.bIsEnd) _around[slot] = null;
            // With other players' heroes the reason comes a moment later.
            else if (around.HadReason && !hasReason) Disperse(slot);
            else _around[slot] = around with { HadReason = hasReason };
        }
    }

    /// <summary>All of them go, and what they gave him.</summary>
    public void Lose()
    {
        for (int slot = 0; slot < _around.Length; slot++)
        {
            if (Hero.IsLocalPlayer && _around[slot] is { Row: { n_COMBO_SKILL: 0, n_CONDITION_ID: > 0 and var condition } }) Hero.selfBuffManager.RemoveBuffByCONDITIONID(condition);
            Disperse(slot);
        }
    }

    /// <summary>Whoever comes back finds them among the rows of that skill.</summary>
    public void Pass(StateText state)
    {
        for (int slot = 0; slot < _around.Length; slot++)
        {
            int told = state.Pass(IsOn(slot) ? _around[slot]!.Value.Row.n_ID : 0);
            if (!state.IsTold || told == 0 || IsOn(slot)) continue;
            foreach (SKILL_TABLE first in Hero.PlayerSkills[slot].FastBulletDatas)
                for (SKILL_TABLE? row = first; row is not null && !IsOn(slot); row = Hero.PlayerSkills[slot].LinkOf(row))
                    if (row.n_ID == told) Lay(slot, row);
        }
    }
}
