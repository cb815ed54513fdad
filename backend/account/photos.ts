import type { FastifyReply } from 'fastify';
import { randomUUID } from 'node:crypto';
import { refuse, success } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { numberIn, textIn } from '../kit/fields.ts';
import type { Call, Router } from '../kit/router.ts';
import type { Store, Table } from '../kit/store.ts';
import { coaches } from './members.ts';

interface Photo {
  memberId: number;
  /** A random name for each upload, so that the photo's URL can't be guessed. */
  name: string;
  type: string;
}

const photos: Table<Photo> = { name: 'photos', id: (photo) => photo.memberId };
const PHOTO = '/dipsvc/file/photo';
const MEMBER_IMAGE = '/athletesvcs/file/image/member';
const MAX_BYTES = 10_000_000;

/**
 * The first bytes of each accepted type, in hexadecimal, since the name and type of an upload can't be trusted. SVG
 * isn't accepted, as it can contain scripts.
 */
const SIGNATURES = {
  'image/jpeg': /^ffd8ff/,
  'image/png': /^89504e470d0a1a0a/,
  'image/gif': /^47494638/,
  'image/webp': /^52494646.{8}57454250/,
};

function imageTypeOf(bytes: Buffer): string | undefined {
  return Object.entries(SIGNATURES).find(([, signature]) => signature.test(bytes.toString('hex', 0, 12)))?.[0];
}

/** Returns the path of a member's photo. Anybody who knows the path can see the photo. */
export function photoPathOf(store: Store, memberId: number): string | undefined {
  const photo = store.get(photos, memberId);
  return photo && `${PHOTO}/${memberId}/${photo.name}`;
}

export function photoRoutes(router: Router, context: Context): void {
  const { store } = context;

  function send(reply: FastifyReply, { name, type }: Photo): Buffer | undefined {
    reply.type(type).header('x-content-type-options', 'nosniff');
    return store.getFile(name);
  }

  function updateCoachPhoto(memberId: number): void {
    const path = photoPathOf(store, memberId);
    const coach = store.get(coaches, memberId);
    if (coach) store.put(coaches, { ...coach, profilePhotoSmall: path, profilePhotoLarge: path });
  }

  function receive({ caller, file }: Call) {
    const bytes = file?.bytes ?? refuse('"file" is missing.');
    const type = imageTypeOf(bytes) ?? refuse('Please choose a JPEG, PNG, GIF or WebP image.', 415);
    if (bytes.length > MAX_BYTES) refuse('Please choose an image of less than 10 MB.', 413);

    const former = store.get(photos, caller.id);
    if (former) store.removeFile(former.name);
    const { name } = store.put(photos, { memberId: caller.id, name: `photo-${randomUUID()}`, type });
    store.putFile(name, bytes);
    updateCoachPhoto(caller.id);
    return success({ confirmationMessage: 'Your photo has been saved.' });
  }

  router.member('POST', `${MEMBER_IMAGE}/upload`, receive);

  router.member('POST', `${PHOTO}/receive`, (call) => {
    if (numberIn(call.body, 'userId') !== call.caller.id) refuse('This belongs to another member.', 403);
    return receive(call);
  });

  // Needs no token, as image elements don't send one. The photo's random name protects it.
  router.open('GET', `${PHOTO}/:memberId/:name`, ({ params, reply }) => {
    const photo = store.get(photos, numberIn(params, 'memberId'));
    return photo?.name === textIn(params, 'name') ? send(reply, photo) : refuse('This photo does not exist.', 404);
  });

  router.member('GET', `${MEMBER_IMAGE}/:memberId`, ({ params, reply }) => {
    const photo = store.get(photos, numberIn(params, 'memberId'));
    return photo ? send(reply, photo) : reply.code(204).send();
  });
}
