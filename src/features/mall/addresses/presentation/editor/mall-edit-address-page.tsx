/*
 * Shows the form for a new address, or loads the one with the given addrId into it, and saves what
 * it holds. The three texts live in controllers, while the region and the default mark are React
 * state; they are joined only when saving. Loading and a pasted text both write through the same
 * helper, and a pasted place gives way to what the user changes meanwhile. After each long wait in
 * loading and saving the page looks whether it is still shown, since the user may have left.
 */
import { useEffect, useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useContainer, useHandle } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { hasCurrentUserProvider } from '@/shared/account/current-user';
import { forOneUser } from '@/shared/account/for-one-user';
import { MainActBar } from '@/shared/scaffold/main-act-bar';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import type { MallShippingAddress } from '../../../shop/domain/address';
import { addressListProvider, readAddress } from '../../data/address-list';
import { addressRepositoryProvider } from '../../data/address-repository';
import { type AddressForm, faultsIn, noRegion, readPastedAddress } from '../../domain/address-form';
import { AddressFields, type AddressTexts } from './address-fields';
import styles from './mall-edit-address-page.module.css';
import { PastedAddress } from './pasted-address';

/** A new address, or one that there is. */
export const MallEditAddressPage = forOneUser(function MallEditAddressPage({
  params: { addrId },
}: Pick<PageProps<{ addrId?: string }>, 'params'>) {
  const screen = useScreen();
  const container = useContainer();
  const list = useHandle(addressListProvider);
  // The initializer keeps the same controllers through all renders. New ones would lose what is
  // written and, as the effect below depends on them, load the address again.
  const [texts] = useState(
    (): AddressTexts => ({
      receiver: new TextEditingController(),
      mobile: new TextEditingController(),
      addr: new TextEditingController(),
    }),
  );
  const [region, setRegion] = useState(noRegion);
  // Keeps what the form has no field for: the coordinates, and whether the address was the default
  // one when it was loaded.
  const [saved, setSaved] = useState<MallShippingAddress | null>(null);
  const [isDefault, setDefault] = useState(false);
  // Is true from the first render when there is something to load, so nobody writes into fields
  // that the loaded address would then overwrite.
  const [isLoading, setLoading] = useState(Boolean(addrId));
  const [wasTried, setTried] = useState(false);

  useEffect(() => {
    if (!addrId) return;
    const load = async () => {
      // An app that starts with this page may not know yet whose addresses to ask for.
      await container.future(hasCurrentUserProvider);
      const address = await readAddress(container, addrId);
      if (!screen.isShown) return;
      // No address with this id means there is nothing to edit, so the page closes instead of
      // offering an empty form.
      if (!address) return screen.close();
      fill(texts, address);
      setRegion(address);
      setSaved(address);
      setDefault(address.commonAddr === 1);
    };
    // After a failure it can still be written anew.
    void load().finally(() => setLoading(false));
  }, [addrId, container, screen, texts]);

  // The region has to be spread first. After loading it is the whole address, and after a paste it
  // holds a street too, so the texts must come later to win over those older values.
  const form = (): AddressForm => ({
    ...region,
    receiver: texts.receiver.text,
    mobile: texts.mobile.text,
    addr: texts.addr.text,
  });
  const [isSaving, save] = useOneAtATime(async () => {
    setTried(true);
    const wanted = form();
    const faults = Object.values(faultsIn(wanted));
    // No toast here: the mark set above makes the fields show their faults. The checks go from
    // missing to invalid to too short, so at most one toast appears for a try.
    if (faults.includes('missing')) return;
    if (faults.includes('invalid'))
      return MvToast.show(screen, pick('请输入正确的手机号', 'Please enter a valid phone number'));
    if (faults.includes('tooShort'))
      return MvToast.show(screen, pick('详细地址至少 5 个字', 'Address must be at least 5 characters'));
    // The cleaned values must follow the spread to replace the raw ones: a mobile of '138 1234
    // 5678' goes out as '13812345678'. A new address goes out with the id '0'.
    const address = {
      ...wanted,
      addrId: addrId ?? '0',
      receiver: wanted.receiver.trim(),
      mobile: wanted.mobile.replace(/\s/g, ''),
      addr: wanted.addr.trim(),
      commonAddr: isDefault ? 1 : 0,
      lat: saved?.lat ?? null,
      lng: saved?.lng ?? null,
    };
    // If this throws, the lines below don't run, and the page stays open with all that was
    // written.
    const words = await list.save(address);
    if (!screen.isShown) return;
    MvToast.show(screen, words || pick('保存成功', 'Saved'), { type: 'success' });
    screen.close();
  });

  /** What is written or chosen by hand while the place is looked up stays. */
  const take = async (pasted: string) => {
    const { listAreaChildren } = container.read(addressRepositoryProvider);
    // The receiver and the mobile are there at once; the place is a promise, because its region
    // has to be looked up.
    const { receiver, mobile, place } = readPastedAddress(pasted, listAreaChildren);
    fill(texts, { receiver, mobile });
    // Has to be read before the wait, to tell afterwards whether the street was touched. If it was
    // '' here and is '和平里7号' when the place comes, the written street stays.
    const addr = texts.addr.text;
    const found = await place;
    if (!found) return;
    if (texts.addr.text === addr) fill(texts, found);
    // `region` is the one from the render in which the reading began. If the state now holds
    // another object, the user has chosen a region meanwhile and it is kept. This is judged apart
    // from the street, so a changed street doesn't hold back the found region.
    setRegion((now) => (now === region ? found : now));
  };
  return (
    <MvAppScaffold
      title={addrId ? pick('编辑收货地址', 'Edit shipping address') : pick('新建地址', 'New address')}
      backgroundMode="mallOrder"
      bottomBar={<MainActBar label={pick('保存', 'Save')} loading={isSaving} onPressed={() => void save()} />}
      body={
        isLoading ? (
          <MvStateView state="loading" message="" />
        ) : (
          <MvScrollView className={styles.page} inert={isSaving}>
            <AddressFields
              texts={texts}
              region={region}
              onRegion={setRegion}
              showsFaults={wasTried}
              // What is the default one stays it until another one is.
              isDefault={saved?.commonAddr === 1 ? null : isDefault}
              onDefault={setDefault}
            />
            <PastedAddress onRead={take} />
          </MvScrollView>
        )
      }
    />
  );
});

/**
 * Puts values into the texts. An undefined one leaves its field as it is, while an empty string
 * clears it; a value that already stands there isn't set again.
 */
function fill(texts: AddressTexts, values: Partial<Record<keyof AddressTexts, string | undefined>>): void {
  for (const name of ['receiver', 'mobile', 'addr'] as const) {
    const value = values[name];
    if (value !== undefined && value !== texts[name].text) texts[name].text = value;
  }
}
