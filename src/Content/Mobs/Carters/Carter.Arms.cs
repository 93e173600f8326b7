using Varno.Game.Weapons;

namespace Varno.Content.Mobs;

// What he holds: a gun of his own, or a likeness of the first weapon of the hero whom his row names. What comes out of it is his row's first skill.
public partial class Carter
{
    private const string Barrels = "_sub";

    /// <summary>What he has held, by its row: it stays in his hands unseen, since he may come again as somebody else.</summary>
    private readonly Dictionary<int, SceneObject[]> _arms = [];
    private SceneObject[] _held = [];
    private Transform[] _muzzles = [];
    private GatlingSpinner? _barrels;
    private WeaponType _kind = WeaponType.Buster;

    /// <summary>By this the heroes' motions fit what is in his hand.</summary>
    protected virtual WeaponType Holds => _kind;

    public override void UpdateEnemyID(int id)
    {
        base.UpdateEnemyID(id);
        HoldUp(false);
        WEAPON_TABLE? weapon = Data.CHARACTER_TABLE_DICT.TryGetValue(EnemyData!.n_AVATAR, out CHARACTER_TABLE? hero) ? Data.WEAPON_TABLE_DICT.GetValueOrDefault(hero.n_INIT_WEAPON1) : null;
        _kind = (WeaponType?)weapon?.n_TYPE ?? WeaponType.Buster;
        _held = weapon is null ? [] : Take(weapon);
        _muzzles = _held.Length == 0 ? [_muzzle] : [.. _held.Select(static part => part.Transform.FindDeep("ShootPoint")!)];
        _barrels = _held is [var gun, ..] && _kind == WeaponType.Gatling ? gun.Transform.FindDeep(Barrels, contains: true)?.SceneObject.GetOrAdd<GatlingSpinner>() : null;
        HoldUp(true);
    }

    /// <summary>Shows what is in his hands, or puts it into his bag.</summary>
    private void HoldUp(bool on)
    {
        foreach (SceneObject part in _held) part.IsOn = on;
        (ModelTransform!.FindDeep("Tongs") ?? ModelTransform.FindDeep("Gun"))?.SceneObject.IsOn = on && _held.Length == 0;
    }

    /// <summary>One for each hand, if there are two of them.</summary>
    private SceneObject[] Take(WEAPON_TABLE weapon)
    {
        if (_arms.TryGetValue(weapon.n_ID, out SceneObject[]? known)) return known;
        Transform model = ModelTransform!;
        var parts = new SceneObject[WeaponPlaces.CountOf(_kind)];
        for (int i = 0; i < parts.Length; i++)
        {
            parts[i] = ModelLibrary.Build(weapon.s_MODEL)!.Copy(model);
            parts[i].GetOrAdd<CharacterMaterial>().DisappearX();
            WeaponPlaces.SetWeaponParent(parts[i].Transform, _kind, model, i);
        }
        return _arms[weapon.n_ID] = parts;
    }

    /// <summary>They come and go with him.</summary>
    private void ShowArms(bool on)
    {
        foreach (SceneObject part in _held)
            if (part.GetBelow<CharacterMaterial>() is { } look)
                if (on) look.Appear();
                else look.Disappear();
        Spin(false);
    }

    /// <summary>A mill turns before its first shot.</summary>
    private void Spin(bool on) => _barrels?.Activate = on;
}
