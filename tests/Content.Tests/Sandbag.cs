using System.Runtime.CompilerServices;
using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>Hangs where it was put, and counts what it should have lost.</summary>
public sealed class Sandbag : StageObjBase
{
    public readonly List<int> Lost = [];
    /// <summary>The ways in which hits push it.</summary>
    public readonly List<float> Pushes = [];
    /// <summary>What has hit it, by its row, and what that takes; whether it was a skill, and pushed.</summary>
    public readonly record struct Hit(int Row, int Damage, bool BySkill, bool Pushes);
    public readonly List<Hit> Hits = [];
    /// <summary>It loses a little with each hit, so that one hears that it went through.</summary>
    public bool IsSoft;
    /// <summary>Its body is gone with the first hit, as that of whoever falls.</summary>
    public bool IsFrail;
    private bool _isPushed;

    public static Sandbag Hang(Vector3 place, float width = 1)
    {
        var body = new SceneObject("sandbag") { Layer = Layers.Number("Enemy") };
        body.Transform.Position = place;
        body.Add<BoxCollider2D>().Size = new(width, 2);
        Sandbag bag = body.Add<Sandbag>();
        body.Add<StageObjParam>().tLinkSOB = bag;
        (bag.sNetSerialID, bag.Hp, bag.MaxHp) = ("sandbag", 1000, 1000);
        (bag.Activate, bag.AllowAutoAim, bag.AimTransform, bag.AutoAimType) = (true, true, body.Transform, AimTargetType.Enemy);
        bag.selfBuffManager.Init(bag);
        return bag;
    }

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "_hits")] private static extern ref BulletBase.DmgStack[] Records(Fight fight);
    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "_hit")] private static extern ref int Latest(Fight fight);

    public override Vector3 HitBack(int BackPos, Vector3 dir)
    {
        Pushes.Add(BackPos * dir.X);
        _isPushed = true;
        return default;
    }

    public override int Hurt(HurtPassParam hit)
    {
        Lost.Add(hit.dmg);
        BulletBase.DmgStack told = Records(Fight.Now)[Latest(Fight.Now)];
        Hits.Add(new(told.nSkillID, hit.dmg, (told.nWeaponCheck & (HeroGear.MainWeapon | HeroGear.SubWeapon)) == 0, _isPushed));
        _isPushed = false;
        if (IsFrail) SceneObject.Get<BoxCollider2D>()!.ComponentEnabled = Activate = false;
        return IsSoft ? --Hp : Hp;
    }
}
